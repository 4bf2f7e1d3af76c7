namespace Brindlecove;

/// <summary>Marks what is still empty, and says what is missing. Whoever builds it takes the mark off.</summary>
[AttributeUsage(AttributeTargets.All, AllowMultiple = true)]
public sealed class PendingAttribute(string missing) : Attribute
{
    public string Missing => missing;
}
