namespace Brindlecove.App;

/// <summary>
/// On a function that returns a node: it can be shown alone, by this name: <c>--page Town</c>. What follows the name is given to the function,
/// so one function can serve several pages.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
sealed class PageAttribute(string name, params object[] given) : Attribute
{
    public string Name => name;

    public object[] Given => given;
}
