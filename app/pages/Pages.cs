/*
 * Finds the page functions by reflection once, when the class is first used, and calls the chosen
 * one anew on each Make. Names are compared without regard to case. A name used twice makes the
 * dictionary throw, and then no page can be had at all.
 */
using System.Reflection;
using Engine;

namespace Brindlecove.App;

/// <summary>All functions that are marked as a <c>[Page("Name")]</c>, by that name.</summary>
public static class Pages
{
    static readonly Dictionary<string, Func<Node>> all = new(
        from type in typeof(Pages).Assembly.GetTypes()
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
        from page in method.GetCustomAttributes<PageAttribute>()
        select KeyValuePair.Create(page.Name, () => Call(method, page.Given)),
        StringComparer.OrdinalIgnoreCase);

    public static IEnumerable<string> Names => all.Keys.Order();

    public static Node Make(string name) =>
        all.TryGetValue(name, out var make) ? make() : throw new RobotException($"There is no page {name}; there are {string.Join(", ", Names)}");

    // The last parameter may be a list of numbers, as in C#.
    static Node Call(MethodInfo method, object[] given)
    {
        // For a method that takes (bool, int[]), the values true, 4, 5 become true and [4, 5].
        if (method.GetParameters() is [.. var before, { ParameterType.IsArray: true }])
            given = [.. given.Take(before.Length), given.Skip(before.Length).Cast<int>().ToArray()];
        // An exception from a page comes out as itself, not wrapped in a
        // TargetInvocationException.
        return (Node)method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, given, null)!;
    }
}
