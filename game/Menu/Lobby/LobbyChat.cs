using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>The chat of a party. It also lists who joins, leaves and changes something.</summary>
public sealed class LobbyChat : View
{
    /// <summary>Marks a chat message that reports an error to the whole party.</summary>
    public const string ErrorMark = "#error";

    /// <summary>
    /// Shows all lines. Its text in the content is the format of a line: {0} is the local player's name, {1} another player's name,
    /// {2} a message, {3} an event, {4} an error.
    /// </summary>
    [Field]
    private Label _messageTemplate = null!;

    [Field]
    private TextField _field = null!;

    [Field]
    private ScrollArea _scroll = null!;

    private string _format = "";

    public Action<string>? MessageSent { get; set; }

    public void Init()
    {
        _format = _messageTemplate.Text;
        _messageTemplate.Text = "";
        _field.EditEnded = end =>
        {
            if (end == EditEnd.Enter)
                Submit(_field.Text);
        };
        _field.Changed = _ => SoundManager.Instance.PlayTextInput();
        float height = 0;
        _scroll.Scrolled = _ =>
        {
            if (_scroll.Content.Rect.Height == height)
                return;
            // Scroll down when a line was added.
            height = _scroll.Content.Rect.Height;
            _scroll.Position = 0;
        };
    }

    public void Submit(string text)
    {
        if (string.IsNullOrEmpty(text))
            return;
        _field.Text = "";
        MessageSent?.Invoke(text);
        _field.BeginEdit();
    }

    public void AddMessageLine(ZenkFriend player, string message)
    {
        var isLocal = player.IsLocal();
        var name = (isLocal ? Texts.Get("Common/You") : TextUtils.CleanText(player.Name)) + ": ";
        var isError = message.StartsWith(ErrorMark, StringComparison.Ordinal);
        var text = TextUtils.CleanText(isError ? message[ErrorMark.Length..] : message);
        AddLine(isLocal ? name : "", isLocal ? "" : name, isError ? "" : text, "", isError ? text : "");
    }

    public void AddTextLine(string text) => AddLine("", "", TextUtils.CleanText(text), "", "");

    public void AddNoticeLine(string text) => AddLine("", "", "", TextUtils.CleanText(text), "");

    public void AddErrorLine(string text) => AddLine("", "", "", "", TextUtils.CleanText(text));

    private void AddLine(params string[] parts) => _messageTemplate.Text += "\n" + TextUtils.Format(_format, parts);

    public override void Hide()
    {
        base.Hide();
        _messageTemplate.Text = "";
    }
}
