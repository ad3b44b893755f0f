using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json;

namespace Korvanth.Zenk.Server.Data;

/// <summary>
/// An SQL statement as an interpolated string. Values in braces become parameters and never part of the statement. A list of texts or
/// numbers becomes the set after IN.
/// </summary>
[InterpolatedStringHandler]
internal readonly struct Sql(int literalLength, int formattedCount)
{
    private readonly StringBuilder _text = new(literalLength + formattedCount * 4);

    public string Text => _text.ToString();
    public List<object> Values { get; } = new(formattedCount);

    public void AppendLiteral(string text) => _text.Append(text);

    /// <summary>Columns and joins that several statements share.</summary>
    public void AppendFormatted(Fragment fragment) => _text.Append(fragment.Text);

    public void AppendFormatted<T>(T value)
    {
        switch (value)
        {
            case IEnumerable<string> texts:
                AppendSet(JsonSerializer.Serialize(texts));
                break;
            case IEnumerable<int> numbers:
                AppendSet(JsonSerializer.Serialize(numbers));
                break;
            case IMessage message:
                AppendValue(message.ToByteArray());
                break;
            case Enum number:
                AppendValue(Convert.ToInt32(number));
                break;
            default:
                AppendValue((object?)value ?? DBNull.Value);
                break;
        }
    }

    private void AppendSet(string json)
    {
        _text.Append("(SELECT value FROM json_each(");
        AppendValue(json);
        _text.Append("))");
    }

    private void AppendValue(object value)
    {
        _text.Append("$p").Append(Values.Count);
        Values.Add(value);
    }
}

/// <summary>A constant part of a statement.</summary>
internal readonly record struct Fragment(string Text);
