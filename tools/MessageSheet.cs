/*
 * Prints the names and fields of the network messages, or the contents of a single message given
 * as hex digits. Read finds the type by name, lets a new instance deserialize the bytes, and hands
 * it to Print. The two Print overloads call each other: one walks through the fields of an object,
 * the other decides how a value is written and goes deeper where needed.
 */
using System.Collections;
using System.Reflection;
using Korvanth.Vashmere.Networking;

namespace Korvanth.Tools;

/// <summary>Lists the game's network messages, or reads one from its bytes, for example from a captured packet.</summary>
internal static class MessageSheet
{
    /// <summary>
    /// Only types that Activator can create are kept: not abstract, not open generic, and with a
    /// public constructor without parameters. The order by name is for the printed list.
    /// </summary>
    private static readonly Type[] _types =
    [
        .. typeof(NetMessage)
            .Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(NetMessage)) && !type.IsAbstract && !type.ContainsGenericParameters)
            .Where(type => type.GetConstructor([]) != null)
            .OrderBy(type => type.Name, StringComparer.Ordinal),
    ];

    public static bool Read(Studio studio, string[] words)
    {
        if (words.Length == 0)
        {
            foreach (var type in _types)
                Console.WriteLine($"{type.Name, -30}{string.Join(", ", FieldsOf(type).Select(field => field.Name))}");
            return true;
        }
        if (Array.Find(_types, type => type.Name == words[0]) is not { } wanted)
        {
            Console.WriteLine($"There is no message {words[0]}.");
            return false;
        }
        var message = (NetMessage)Activator.CreateInstance(wanted)!;
        // The digits may be spread over several words: 0A 1B is joined to 0A1B and gives two
        // bytes. An odd count or another character throws.
        message.Deserialize(new NetReader(Convert.FromHexString(string.Concat(words[1..]))));
        Print(message, "");
        return true;
    }

    /// <summary>
    /// Public instance fields only, so properties and private state of a message aren't shown.
    /// </summary>
    private static FieldInfo[] FieldsOf(Type type) => type.GetFields(BindingFlags.Instance | BindingFlags.Public);

    private static void Print(object message, string indent)
    {
        foreach (var field in FieldsOf(message.GetType()))
            Print(field.Name, field.GetValue(message), indent);
    }

    /// <summary>
    /// A list Ids with 7 and 9 prints Ids[0] = 7 and Ids[1] = 9, and an empty one prints nothing.
    /// Strings are kept whole though they can be enumerated. Types from the messages' own assembly
    /// are opened and indented by two more spaces, except enums, which print as a value. Null falls
    /// through to the last case.
    /// </summary>
    private static void Print(string name, object? value, string indent)
    {
        if (value is IEnumerable items and not string)
        {
            var number = 0;
            foreach (var item in items)
                Print($"{name}[{number++}]", item, indent);
        }
        else if (value != null && value.GetType().Assembly == typeof(NetMessage).Assembly && !value.GetType().IsEnum)
        {
            Console.WriteLine(indent + name);
            Print(value, indent + "  ");
        }
        else
            Console.WriteLine($"{indent}{name} = {value ?? "nothing"}");
    }
}
