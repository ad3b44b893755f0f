/*
 * Walks an object graph by reflection, with one recursive method for each direction. WriteValue
 * goes by the runtime type of each value and needs the declared type only for null. ReadValue goes
 * by the declared type, checks the kind of each element and hands over to ReadRecord, ReadList or
 * ReadNumber. Null strings, lists and records are written as empty ones, so they do not come back
 * as null.
 */
using System.Buffers;
using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Korvanth.Base;

/// <summary>
/// Converts records to JSON and back. The members are the content fields (see <see cref="ContentMember"/>) with their exact names, in the
/// order of their declaration. Enumerations are numbers. Members that the text does not contain keep their default value, unknown ones are
/// skipped.
/// </summary>
public static class Json
{
    /// <summary>Null is written as an empty text.</summary>
    public static string Write(object? record, bool indent = false)
    {
        if (record is null)
            return "";
        var buffer = new ArrayBufferWriter<byte>(256);
        // The text is never part of a web page, so characters need no escaping.
        var options = new JsonWriterOptions { Indented = indent, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
        // Disposing the writer flushes it, so the buffer is complete only after this block.
        using (var writer = new Utf8JsonWriter(buffer, options))
            WriteValue(writer, record, record.GetType());
        return Encoding.UTF8.GetString(buffer.WrittenSpan);
    }

    /// <summary>
    /// True for a type without content members that has writable properties. It would come out as
    /// {} and lose its data without notice, so WriteValue throws instead. A type that has neither
    /// is written as {}.
    /// </summary>
    private static bool LosesAll(Type record) =>
        ContentMember.Of(record).Length == 0 && Array.Exists(record.GetProperties(), property => property.CanWrite);

    /// <summary>Returns null for an empty text. Throws a <see cref="JsonException"/> for an invalid one.</summary>
    public static T? Read<T>(string? text) => (T?)Read(text, typeof(T));

    public static object? Read(string? text, Type type)
    {
        if (string.IsNullOrWhiteSpace(text))
            return null;
        using var document = JsonDocument.Parse(text);
        try
        {
            return ReadValue(document.RootElement, type, null);
        }
        catch (Exception failure) when (failure is FormatException or OverflowException)
        {
            throw new JsonException($"A number does not fit into {type.Name}: {Short(text)}", failure);
        }
    }

    /// <summary>
    /// The order of the cases matters. A char is primitive, but must become a number ('A' is 65),
    /// because ReadNumber expects one. A string is also a sequence of characters, so it has to be
    /// handled before the lists.
    /// </summary>
    private static void WriteValue(Utf8JsonWriter writer, object? value, Type type)
    {
        if (value is null)
            WriteNothing(writer, type);
        else if (value is Enum)
            writer.WriteNumberValue(Convert.ToInt64(value, CultureInfo.InvariantCulture));
        else if (value is char sign)
            writer.WriteNumberValue(sign);
        else if (value is string or decimal || value.GetType().IsPrimitive)
            JsonSerializer.Serialize(writer, value, value.GetType());
        else if (value is IEnumerable list)
        {
            // The item type lets a null inside the list be written by its kind: "" in a list of
            // strings, {} in a list of records.
            var item = ItemOf(value.GetType());
            writer.WriteStartArray();
            foreach (var one in list)
                WriteValue(writer, one, item);
            writer.WriteEndArray();
        }
        else if (LosesAll(value.GetType()))
            throw new NotSupportedException($"{value.GetType().Name} has only properties, which are not written. Make them fields.");
        else
        {
            writer.WriteStartObject();
            foreach (var member in ContentMember.Of(value.GetType()))
            {
                writer.WritePropertyName(member.JsonName);
                WriteValue(writer, member.Get(value), member.Type);
            }
            writer.WriteEndObject();
        }
    }

    // Writes an empty value in place of null.
    private static void WriteNothing(Utf8JsonWriter writer, Type type)
    {
        if (type == typeof(string))
            writer.WriteStringValue("");
        else if (Nullable.GetUnderlyingType(type) != null)
            writer.WriteNullValue();
        else if (type.IsAssignableTo(typeof(IEnumerable)))
        {
            writer.WriteStartArray();
            writer.WriteEndArray();
        }
        else
        {
            writer.WriteStartObject();
            writer.WriteEndObject();
        }
    }

    /// <summary>
    /// The last parameter is the value that the member already has after construction. A JSON null
    /// returns it unchanged, and ReadRecord fills it in place; other kinds of values replace it.
    /// </summary>
    private static object? ReadValue(JsonElement json, Type type, object? constructed)
    {
        if (json.ValueKind == JsonValueKind.Null)
            return constructed;
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return Expect(json, JsonValueKind.String, type).GetString();
        // JSON has two kinds for booleans. Expect lets False through and throws for everything but
        // these two.
        if (type == typeof(bool))
            return json.ValueKind == JsonValueKind.True || Expect(json, JsonValueKind.False, type).GetBoolean();
        if (type.IsEnum)
            return Enum.ToObject(type, ReadNumber(Expect(json, JsonValueKind.Number, type), typeof(long)));
        if (type.IsPrimitive || type == typeof(decimal))
            return ReadNumber(Expect(json, JsonValueKind.Number, type), type);
        if (type.IsAssignableTo(typeof(IEnumerable)))
            return ReadList(Expect(json, JsonValueKind.Array, type), type);
        return ReadRecord(Expect(json, JsonValueKind.Object, type), type, constructed);
    }

    /// <summary>
    /// Creates the record only if the owner's constructor has not, so nested defaults survive where
    /// the text is silent. The type then needs a constructor without parameters, which may be
    /// private.
    /// </summary>
    private static object ReadRecord(JsonElement json, Type type, object? constructed)
    {
        var record = constructed ?? Activator.CreateInstance(type, nonPublic: true)!;
        foreach (var member in ContentMember.Of(type))
            if (json.TryGetProperty(member.JsonName, out var value))
                member.Set(record, ReadValue(value, member.Type, member.Get(record)));
        return record;
    }

    private static object ReadList(JsonElement json, Type type)
    {
        var item = ItemOf(type);
        var items = Array.CreateInstance(item, json.GetArrayLength());
        var i = 0;
        foreach (var one in json.EnumerateArray())
            items.SetValue(ReadValue(one, item, item == typeof(string) ? "" : null), i++);
        // Arrays and interfaces such as IReadOnlyList take the array itself. Other types, such as
        // List, need a constructor that accepts it. The variable has the type Array, so it is
        // passed as one argument and not spread over several.
        return type.IsAssignableFrom(items.GetType()) ? items : Activator.CreateInstance(type, items)!;
    }

    private static object ReadNumber(JsonElement json, Type type) =>
        Type.GetTypeCode(type) switch
        {
            TypeCode.Single => json.GetSingle(),
            TypeCode.Double => json.GetDouble(),
            TypeCode.Decimal => json.GetDecimal(),
            TypeCode.UInt64 => json.GetUInt64(),
            TypeCode.Char => (char)json.GetUInt16(),
            // Some programs write all numbers with a decimal point.
            _ => Convert.ChangeType(json.TryGetInt64(out var whole) ? whole : json.GetDecimal(), type, CultureInfo.InvariantCulture),
        };

    /// <summary>
    /// Returns the element itself, so that callers can read from it in the same expression.
    /// </summary>
    private static JsonElement Expect(JsonElement json, JsonValueKind kind, Type type) =>
        json.ValueKind == kind
            ? json
            : throw new JsonException($"{type.Name} expected, {json.ValueKind} found: {Short(json.GetRawText())}");

    private static string Short(string text) => text.Length > 60 ? text[..60] + "…" : text;

    /// <summary>
    /// GetInterfaces leaves out the type itself, so it is appended for lists declared as
    /// IEnumerable&lt;T&gt;. Lists without a generic interface have items of type object.
    /// </summary>
    private static Type ItemOf(Type list) =>
        list.GetElementType()
        ?? list.GetInterfaces()
            .Append(list)
            .FirstOrDefault(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(IEnumerable<>))
            ?.GetGenericArguments()[0]
        ?? typeof(object);
}
