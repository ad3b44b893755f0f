using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>What happens in a party and what its members write, in one growing text.</summary>
public sealed class LobbyChat : View
{
    /// <summary>Lets a member share a failure with the whole party as an ordinary message.</summary>
    public const string ErrorMark = "#error";

    /// <summary>
    /// The log. The text that the content gives it is the form of a line: {0} the player's own name, {1} another's, {2} what they say,
    /// {3} what has happened, {4} what has failed.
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
            // A new line is in sight at once.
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
