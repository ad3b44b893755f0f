using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>A chat message in a bubble. The player's own messages are at the right, all others at the left.</summary>
public class ChatMessageRowView : View
{
    [Field]
    private AvatarImage _avatarImage = null!;

    [Field]
    private Label _nameText = null!;

    [Field]
    private Label _timeText = null!;

    [Field]
    private Label _messageText = null!;

    /// <summary>Shows the date above the first message of each day.</summary>
    [Field]
    private Label _dayMonthYearText = null!;

    /// <summary>Contains the avatar, the bubble and the time.</summary>
    [Field]
    private HorizontalGroup _line = null!;

    [Field]
    private VerticalGroup _words = null!;

    [Field]
    private Panel _bubble = null!;

    [Field]
    private Color _ownBubbleColor;

    [Field]
    private Color _bubbleColor;

    /// <summary>The highest width of the text. Longer messages are wrapped.</summary>
    [Field]
    private float _longestLine = 720;

    /// <param name="time">The local time of the message.</param>
    /// <param name="separator">The date to show above the message, or an empty text.</param>
    public virtual void SetMessage(ZenkChatMessage message, DateTime time, string separator)
    {
        _avatarImage.SetAvatar(GetAvatar(message));
        _nameText.Text = GetSenderName(message);
        _timeText.Text = TimeUtils.FormatTime(time);
        SetMessageText(message);
        _dayMonthYearText.SceneObject.SetActive(separator != "");
        _dayMonthYearText.Text = separator;
        SetSide(message.Sender == null || message.Sender.IsLocal());
    }

    public virtual void Clear()
    {
        _avatarImage.Clear();
        _messageText.Text = "";
    }

    protected virtual string GetSenderName(ZenkChatMessage message) =>
        message.Sender == null ? Texts.Get("Common/You") : TextUtils.CleanText(message.Sender.Name);

    protected virtual void SetMessageText(ZenkChatMessage message) => ShowText(TextUtils.ToMessage(message.Message));

    protected void ShowText(string text)
    {
        _messageText.Text = text;
        _messageText.Wrap = false;
        var width = Math.Min(_longestLine, _messageText.PreferredSize.X + 1);
        _messageText.Wrap = true;
        _messageText.CanvasRect.SetWidth(width);
    }

    private static ZenkAvatar? GetAvatar(ZenkChatMessage message) => (message.Sender ?? ZenkPlayerService.Instance!.Player!).Avatar;

    private void SetSide(bool isOwn)
    {
        _line.Align = isOwn ? Align.Right : Align.Left;
        _words.Align = isOwn ? Align.Right : Align.Left;
        _bubble.Color = isOwn ? _ownBubbleColor : _bubbleColor;
        // The avatar is always at the outer edge.
        if (isOwn)
        {
            _timeText.Transform.SetFirst();
            _avatarImage.Transform.Parent!.SetLast();
        }
        else
        {
            _avatarImage.Transform.Parent!.SetFirst();
            _timeText.Transform.SetLast();
        }
    }
}
