using System.Collections;
using Document = System.Collections.Generic.Dictionary<string, object?>;

namespace Talcor.Core;

/// <summary>
/// A configuration with a list of items, read from a JSON resource when it is first asked for:
/// <c>sealed class Reminders : BaseConfig&lt;Reminders, Reminder&gt;</c>, then <c>Reminders.Instance.Items</c>.
/// </summary>
public abstract class BaseConfig<T, U> : BaseModel, IBaseConfig where T : BaseConfig<T, U>, new()
{
    static readonly Lock padLock = new();
    static T? instance;

    List<U>? items;

    protected BaseConfig(Document? doc = null) : base(doc) { }

    public static T Instance
    {
        get
        {
            if (instance is { } known) return known;
            lock (padLock)
            {
                if (instance is null)
                {
                    // Others see it only once it is loaded.
                    var loaded = new T();
                    loaded.Load();
                    BaseConfigManager.AddConfiguration(loaded);
                    instance = loaded;
                }
                return instance;
            }
        }
    }

    /// <summary>The name of the resource.</summary>
    public abstract string ResourceName { get; }

    /// <summary>The key of the array that holds the items.</summary>
    public abstract string RootKey { get; }

    /// <summary>None when the resource is missing or holds no such array.</summary>
    public List<U>? Items
    {
        get
        {
            lock (padLock)
            {
                if (items is null) LoadItems();
                return items;
            }
        }
    }

    public IList? ConfigItems => Items;

    /// <summary>Reads the document behind a name.</summary>
    protected virtual Func<string, Document?> DeserializeFunc => Util.DeSerializeJsonDocFromCacheOrResource;

    protected abstract U ItemConverter(Document doc);

    /// <summary>Forgets what was loaded; <see cref="Instance"/> makes a new configuration then.</summary>
    public virtual void Clear()
    {
        UpdateDoc(null);
        items = null;
        instance = null;
    }

    public virtual void Refresh()
    {
        Clear();
        Load();
    }

    public virtual void Load()
    {
        PreLoad();
        UpdateDoc(DeserializeFunc(ResourceName));
        LoadItems();
        PostLoad();
    }

    public virtual void LoadItems() => items = GetModelListFromArray(RootKey, ItemConverter);

    public virtual void Add(Document item)
    {
        if (Items is not { } list) return;
        Get<List<object?>>(RootKey)!.Add(item);
        list.Add(ItemConverter(item));
    }

    public virtual void Remove(U item)
    {
        var index = Items?.IndexOf(item) ?? -1;
        if (index < 0) return;
        // Items stand for the objects of the array; what else lies between them does not count.
        var array = Get<List<object?>>(RootKey)!;
        array.Remove(array.OfType<Document>().ElementAt(index));
        items!.RemoveAt(index);
    }

    protected virtual void PreLoad() { }

    protected virtual void PostLoad() { }
}
