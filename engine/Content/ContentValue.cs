/*
 * Turns text of the content into typed values, and decides which types can be written as one text
 * at all. FindParser tests the kinds of type in order and returns a parsing function, or null for
 * a type that is not simple; IsSimple and Parse both get that answer through _parsers. Parse calls
 * the function without a check, so it may only be used with types for which IsSimple is true.
 */
using System.Globalization;
using System.Reflection;

namespace Korvanth.Engine;

/// <summary>
/// Reads and writes values of the content: numbers with a decimal point, vectors with blanks, enumerations by name. All other types need a
/// static Parse method, or the text is the name of a static value.
/// </summary>
internal static class ContentValue
{
    private static readonly Shared<Type, Func<string, object>?> _parsers = new(FindParser);

    /// <summary>Values of this type are written as a single text.</summary>
    public static bool IsSimple(Type type) => _parsers[type] != null;

    /// <summary>Throws a <see cref="FormatException"/> for invalid text.</summary>
    public static object Parse(Type type, string text) => _parsers[type]!(text);

    private static Func<string, object>? FindParser(Type type)
    {
        // A nullable type shares the parser of its inner type, so no text stands for null here.
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return _parsers[inner];
        if (type == typeof(string))
            return static text => text;
        if (type == typeof(bool))
            return static text => bool.TryParse(text, out var value) ? value : throw new FormatException("expected true or false");
        if (type == typeof(float))
            return static text => Number(text);
        // Text that is no int goes on to LayersOf, which accepts it only if it begins with a
        // letter. "3000000000" is too large for an int and ends there as an error.
        if (type == typeof(int))
            return static text =>
                int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value) ? value : LayersOf(text);
        if (type.IsEnum)
            return text => Enumeration(type, text);
        if (type.IsPrimitive || type == typeof(decimal))
            return text => Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        // The pattern "is var n" matches whatever Numbers returns; it only gives the array a name
        // inside the expression.
        if (type == typeof(Vector2))
            return static text => Numbers(text, 2) is var n ? new Vector2(n[0], n[1]) : default;
        if (type == typeof(Vector3))
            return static text => Numbers(text, 3) is var n ? new Vector3(n[0], n[1], n[2]) : default;
        if (type == typeof(Vector4))
            return static text => Numbers(text, 4) is var n ? new Vector4(n[0], n[1], n[2], n[3]) : default;
        if (type == typeof(Quaternion))
            return static text => Numbers(text, 3) is var n ? Maths.Euler(new Vector3(n[0], n[1], n[2])) : default;
        // A public static field of that name wins over Parse, which is called only if Named finds
        // nothing.
        if (type.GetMethod("Parse", BindingFlags.Static | BindingFlags.Public, [typeof(string)]) is { } parse && parse.ReturnType == type)
            return text => Named(type, text) ?? Call(parse, text);
        // Without static fields of its own type, a type is not simple. Engine objects are excluded
        // even if they have such fields.
        var names = type.GetFields(BindingFlags.Static | BindingFlags.Public).Where(f => f.FieldType == type).Select(f => f.Name).ToArray();
        return names.Length == 0 || type.IsAssignableTo(typeof(EngineObject))
            ? null
            : text => Named(type, text) ?? throw new FormatException($"there is no {type.Name} of that name{Names.Suggest(text, names)}");
    }

    public static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value)
            ? value
            : throw new FormatException("expected a number");

    /// <summary>
    /// Repeated blanks count as one, so "1  2" gives two parts, but "1,2" is a single part and
    /// fails for a Vector2.
    /// </summary>
    private static float[] Numbers(string text, int count)
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length != count)
            throw new FormatException($"expected {count} numbers with blanks between");
        return Array.ConvertAll(parts, Number);
    }

    // Layer masks are numbers in code and names in the content.
    private static int LayersOf(string text) =>
        char.IsLetter(text.FirstOrDefault())
            ? LayerTable.Mask(text.Split([',', ';'], StringSplitOptions.TrimEntries))
            : throw new FormatException("expected a whole number");

    /// <summary>
    /// Joins the named values bit by bit: names with the values 1 and 4 give 5. Names must match in
    /// case, and digits or an empty text are refused because IsDefined compares a string with the
    /// names only.
    /// </summary>
    private static object Enumeration(Type type, string text)
    {
        var bits = 0L;
        foreach (var name in text.Split(',', StringSplitOptions.TrimEntries))
            bits |= Enum.IsDefined(type, name)
                ? Convert.ToInt64(Enum.Parse(type, name), CultureInfo.InvariantCulture)
                : throw new FormatException($"{type.Name} has no \"{name}\"{Names.Suggest(name, Enum.GetNames(type))}");
        return Enum.ToObject(type, bits);
    }

    private static object? Named(Type type, string text) =>
        text.Length > 0 && char.IsLetter(text[0])
            ? type.GetField(text, BindingFlags.Static | BindingFlags.Public) is { } field && field.FieldType == type
                ? field.GetValue(null)
                : null
            : null;

    /// <summary>
    /// Invoke wraps what Parse throws. The inner message is passed on as a FormatException, the
    /// kind that callers catch and report.
    /// </summary>
    private static object Call(MethodInfo parse, string text)
    {
        try
        {
            return parse.Invoke(null, [text])!;
        }
        catch (TargetInvocationException failure) when (failure.InnerException != null)
        {
            throw new FormatException(failure.InnerException.Message);
        }
    }
}
