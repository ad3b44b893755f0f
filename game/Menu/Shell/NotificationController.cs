using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main;

/// <summary>Shows notifications on top of the menu, unless the player has turned them off in the settings.</summary>
public sealed class NotificationController : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(NotificationController));
    private static readonly PerApp<NotificationController?> _instance = new();

    [Field]
    private NewNotificationView _notificationView = null!;

    public static NotificationController? Instance => _instance.Value == null ? null : _instance.Value;

    protected override void OnCreated()
    {
        if (Instance != null)
            _log.Error("Duplicated notification view");
        _instance.Value = this;
    }

    protected override void OnDestroyed() => _instance.Value = null;

    /// <summary>Shows a notification about a player. Does nothing outside of the menu.</summary>
    /// <param name="action">Runs when the player clicks the notification.</param>
    /// <param name="color">The colour of the message. Null uses the default colour.</param>
    public static void Notify(ZenkPlayer player, string message, Action? action, Color? color = null)
    {
        if (Instance.IfAlive() is { } here)
            here.ShowColored(player, message, color ?? here._notificationView.DefaultMsgColor, action);
    }

    public void ShowColored(ZenkPlayer player, string message, Color color, Action? action) =>
        ShowBanner(player.Avatar, TextUtils.CleanText(player.Name), message, color, action);

    public void ShowBanner(ZenkAvatar? avatar, string title, string message, Color color, Action? action)
    {
        if (!GameSettingsManager.Instance.Settings.InGameNotificationsEnabled)
            return;
        SoundManager.Instance.PlayNotification();
        _notificationView.ShowNotification(avatar, title, message, color, action);
    }
}

/// <summary>The banner of a notification. A newer notification replaces the one that is shown.</summary>
public sealed class NewNotificationView : BannerView
{
    [Field]
    private AvatarImage _avatarImage = null!;

    [Field]
    private Label _titleText = null!;

    [Field]
    private Label _msgText = null!;

    [Field]
    private Color _defaultMsgColor;

    [Field]
    private Button _actionButton = null!;

    [Field]
    private Button _closeButton = null!;

    private Action? _action;

    public Color DefaultMsgColor => _defaultMsgColor;

    protected override void OnCreated()
    {
        _closeButton.Clicked += Hide;
        _actionButton.Clicked += () =>
        {
            var action = _action;
            Hide();
            action?.Invoke();
        };
    }

    public void ShowNotification(ZenkAvatar? avatar, string title, string message, Color color, Action? action)
    {
        Show();
        _avatarImage.SetAvatar(avatar);
        _titleText.Text = title;
        (_msgText.Text, _msgText.Color) = (message, color);
        _action = action;
    }

    public override void Hide()
    {
        base.Hide();
        _action = null;
        _avatarImage.Clear();
    }
}
