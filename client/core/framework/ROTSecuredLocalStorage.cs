using Talcor;

namespace Brindlecove;

/// <summary>The store that the game uses: its text is turned by 47 places, and a digest can guard some of its values.</summary>
public sealed class ROTSecuredLocalStorage : JSONLocalStorage
{
    public override void SetString(string key, string value)
    {
        base.SetString(key, value);
        if (LocalStorageKeys.IMPORTANT_KEYS.Contains(key)) SaveWithHash();
    }

    public override void DeleteKey(string key)
    {
        base.DeleteKey(key);
        if (LocalStorageKeys.IMPORTANT_KEYS.Contains(key)) SaveWithHash();
    }

    public override void SaveWithHash() => base.SetString(LocalStorageKeys.HASH_KEY, Digest());

    public override bool ValidateStorage() => GetString(LocalStorageKeys.HASH_KEY) == Digest();

    /// <summary>Turns every visible ASCII character by 47 places of 94, so that a second turn gives the text back.</summary>
    public static string ROT47(string text) => string.Create(text.Length, text, static (turned, text) =>
    {
        for (var i = 0; i < turned.Length; i++) turned[i] = text[i] is >= '!' and <= '~' ? (char)('!' + (text[i] + 14) % 94) : text[i];
    });

    protected override string Encode(string json) => ROT47(json);

    protected override string Decode(string text) => ROT47(text);

    string Digest() => Util.SHA1Encode(string.Join(",", LocalStorageKeys.IMPORTANT_KEYS.Select(GetString)));
}
