using System.Globalization;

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

    /// <summary>Gets the cleaned text, never an empty one.</summary>
    public Action<string>? Sent { get; set; }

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

    public void Clear() => _field.Text = "";

    public void BeginWriting() => _field.BeginEdit();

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
        Clear();
        if (text != "")
            Sent?.Invoke(text);
        // One message is seldom the last.
        _field.BeginEdit();
    }
}
