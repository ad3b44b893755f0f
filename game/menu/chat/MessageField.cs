using System.Globalization;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>Where the player writes a message. Enter or its button sends it; whatever else ends the writing keeps the words.</summary>
public sealed class MessageField : Component
{
    private const int LongestMessage = 1000;

    /// <summary>From here on the player is told how many letters are left.</summary>
    private const int FewLettersLeft = 200;

    [Field]
    private TextField _field = null!;

    [Field]
    private Button _sendButton = null!;

    [Field]
    private Label _lettersLeftText = null!;

    /// <summary>Counts how often the field was cleared for somebody else to write to.</summary>
    private int _round;

    /// <summary>Gets the cleaned text, never an empty one. After a failure the player is told, and has their words back.</summary>
    public Func<string, Task>? Sent { get; set; }

    protected override void OnCreated()
    {
        _field.Limit = LongestMessage;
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

    private void OnChanged(string text)
    {
        var left = LongestMessage - text.Length;
        _lettersLeftText.Text = left <= FewLettersLeft ? left.ToString(CultureInfo.InvariantCulture) : "";
        if (_field.IsEditing)
            SoundManager.Instance.PlayTextInput();
    }

    private void Send()
    {
        var text = TextUtils.ToMessage(_field.Text);
        _field.Text = "";
        if (text != "" && Sent is { } send)
            Send(text, send);
        // One message is seldom the last.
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
