using System.Globalization;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>A field for chat messages. Enter or the button sends the text. If the edit ends in another way, the text is kept.</summary>
public sealed class MessageField : Component
{
    /// <summary>The counter of remaining characters appears when there are no more than this.</summary>
    private const int FewLettersLeft = 200;

    [Field]
    private TextField _field = null!;

    [Field]
    private Button _sendButton = null!;

    [Field]
    private Label _lettersLeftText = null!;

    /// <summary>Increased when the field is cleared for another conversation. A text that could not be sent is then not restored.</summary>
    private int _round;

    /// <summary>Receives the cleaned text, which is never blank. If it fails, the player sees the error, and the text is restored.</summary>
    public Func<string, Task>? Sent { get; set; }

    protected override void OnCreated()
    {
        _field.Limit = TextLimits.ChatLine;
        _field.Changed += OnChanged;
        _field.EditEnded += how =>
        {
            if (how == EditEnd.Enter)
                Send();
        };
        _sendButton.Clicked += Send;
        _lettersLeftText.Text = "";
    }

    public void Clear()
    {
        _round++;
        _field.Text = "";
    }

    public void BeginWriting() => _field.BeginEdit();

    private void OnChanged(string text)
    {
        var left = TextLimits.ChatLine - text.Length;
        _lettersLeftText.Text = left <= FewLettersLeft ? left.ToString(CultureInfo.InvariantCulture) : "";
        if (_field.IsEditing)
            SoundManager.Instance.PlayTextInput();
    }

    private void Send()
    {
        var text = TextUtils.ToMessage(_field.Text);
        _field.Text = "";
        if (!string.IsNullOrWhiteSpace(text) && Sent is { } send)
            Send(text, send);
        // Keep the focus for the next message.
        _field.BeginEdit();
    }

    private async void Send(string text, Func<string, Task> send)
    {
        var round = _round;
        try
        {
            await send(text);
        }
        catch (Exception failure)
        {
            if (this != null && round == _round && _field.Text == "")
                _field.Text = text;
            AsyncDialogs.Report(failure);
        }
    }
}
