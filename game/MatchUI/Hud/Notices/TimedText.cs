namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows a text that can end with a time. The time is shown below the words in large letters, without leading zeros.</summary>
public sealed class TimedText : Component
{
    [Field]
    private Label _words = null!;

    [Field]
    private Label _time = null!;

    private string _text = "";

    public string Text
    {
        get => _text;
        set
        {
            if (_text == value)
                return;
            _text = value;
            var end = value.LastIndexOf(' ') + 1;
            var hasTime = value.AsSpan(end) is { Length: > 0 } last && !last.ContainsAnyExcept("0123456789:.");
            _words.Text = hasTime ? value[..end].TrimEnd() : value;
            _time.Text = hasTime ? WithoutZeros(value[end..]) : "";
        }
    }

    /// <summary>Turns "00:07" and "7..." into "7", and "01:30" into "1:30".</summary>
    private static string WithoutZeros(string time) => time.TrimStart('0', ':').TrimEnd('.') is { Length: > 0 } left ? left : "0";
}
