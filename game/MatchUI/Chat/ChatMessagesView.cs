/*
 * Shows one channel of the chat and sends what the player types into it. Show loads the stored
 * messages from ChatManager and subscribes to new ones, and Hide unsubscribes, so a hidden view
 * catches up when it is shown again. Stored and new messages both go through AppendMessage, which
 * cleans and colours them. Sent text is not added here, but appears once ChatManager receives it
 * back.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Chat;

/// <summary>A channel of the chat with an input field.</summary>
public sealed class ChatMessagesView : View
{
    [Field]
    private Label _contentText = null!;

    [Field]
    private Color _ctColor;

    [Field]
    private Color _trColor;

    [Field]
    private Color _textColor;

    [Field]
    private Color _errorColor;

    [Field]
    private TextField _field = null!;

    /// <summary>Called when the player has pressed Escape, or Enter without a text.</summary>
    public Action? WritingLeft { get; set; }

    /// <summary>Whether messages go to everybody or only to the player's team.</summary>
    public bool TargetAll { get; set; } = true;

    /// <summary>What the player has written but not sent.</summary>
    public string Draft
    {
        get => _field.Text;
        set => _field.Text = value;
    }

    private readonly Queue<string> _lines = [];

    protected override void OnCreated()
    {
        // ChatManager cuts longer messages and adds dots, so the field stops the player at the
        // same length.
        _field.Limit = ChatManager.LongestMessage;
        _field.Changed = _ => SoundManager.Instance.PlayTextInput();
        _field.EditEnded = end =>
        {
            // Escape leaves even with a text in the field, which then remains as the draft. Enter
            // leaves only if the field is empty. Other ways to end editing do nothing.
            if (end == EditEnd.Escape || end == EditEnd.Enter && _field.Text.Length == 0)
                WritingLeft?.Invoke();
            else if (end == EditEnd.Enter)
                Send(_field.Text);
        };
    }

    public override void Show()
    {
        // A second call would subscribe again and show each new message twice.
        if (IsVisible)
            return;
        base.Show();
        if (!ChatManager.IsNetworkReady)
            return;
        Refresh();
        ChatManager.Instance.MessageReceived += OnMessage;
    }

    public override void Hide()
    {
        // Checked before base.Hide, while IsVisible still tells whether the view was shown.
        if (IsVisible && ChatManager.IsNetworkReady)
            ChatManager.Instance.MessageReceived -= OnMessage;
        base.Hide();
    }

    public void BeginWriting() => _field.BeginEdit();

    /// <summary>
    /// Rebuilds the text from the stored messages of the current channel. Lines from AppendError
    /// are not stored there, so they disappear.
    /// </summary>
    public void Refresh()
    {
        _lines.Clear();
        _contentText.Text = "";
        foreach (var entry in TargetAll ? ChatManager.Instance.AllMessages : ChatManager.Instance.TeamMessages)
            AppendMessage(entry.Author, entry.Team, entry.Text);
    }

    private void OnMessage(PhotonPlayer? sender, string text, bool toAll)
    {
        // Lines from the server have no sender and appear in both channels. Messages from players
        // appear only in the channel they were sent to.
        if (sender is null || toAll == TargetAll)
            AppendMessage(sender?.NickName, sender?.GetTeam() ?? Team.None, text);
    }

    /// <param name="author">Null for system messages.</param>
    public void AppendMessage(string? author, Team team, string text)
    {
        // Lines from the server carry Team.None, so they get the last colour and are formatted as
        // system messages.
        var color = team switch
        {
            Team.Ct => _ctColor,
            Team.Tr => _trColor,
            Team.Spectator => _textColor,
            _ => _errorColor,
        };
        Append(
            TextUtils.GetChatMessage(
                TextUtils.CleanText(author ?? ""),
                TextUtils.CleanText(text),
                color,
                _textColor,
                TargetAll,
                isSystemMessage: team == Team.None
            )
        );
    }

    public void AppendError(string text) => Append(TextUtils.WrapText(TextUtils.CleanText(text), _errorColor) + "\r\n");

    /// <summary>Adds a line and removes old ones, because a long text takes long to lay out.</summary>
    private void Append(string line)
    {
        _lines.Enqueue(line);
        // With a limit of 30, the 31st line pushes out the oldest.
        if (_lines.Count > ChatManager.HistoryLimit)
            _lines.Dequeue();
        _contentText.Text = string.Concat(_lines);
    }

    private void Send(string text)
    {
        _field.Text = "";
        if (TargetAll)
            ChatManager.Instance.SendToAll(text);
        else
            ChatManager.Instance.SendToTeam(text);
        // Enter has ended the editing, so it starts again to let the player write the next
        // message.
        _field.BeginEdit();
    }
}
