using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Chat.Events;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Friends.Events;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Settings;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>The public chat. Players with the same language are distributed over several chat rooms.</summary>
public sealed class GlobalChatTabController : TabController<GlobalChatTabController>
{
    private static readonly Log _log = Log.GetLogger(nameof(GlobalChatTabController));

    [Field]
    private GlobalChatMessagesView _messagesView = null!;

    [Field]
    private SceneObject _loadIndicator = null!;

    [Field]
    private PresetsView _presetsView = null!;

    [Field]
    private FriendActionPopupMenu _friendPopup = null!;

    private ZenkGlobalChatService _service = null!;
    private bool _isChanging;

    public int RoomsCount { get; private set; }

    /// <summary>Null if the backend has no public chat.</summary>
    public string? Room { get; private set; }

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _service = ZenkGlobalChatService.Instance!;
        RoomsCount = ZenkSettingsService.Instance!.GetIntSetting(SettingKeys.GlobalChatRooms, 0);
        Room = RoomsCount < 1 ? null : $"server_{Texts.Language}_{Rand.Range(0, RoomsCount)}";
        _loadIndicator.SetActive(false);
        // The message comes back from the room like everybody's.
        _messagesView.SendHandler = _service.SendMessage;
        _messagesView.MessageClickHandler = OnMessageClicked;
        _presetsView.PresetSelected = preset => _ = AsyncDialogs.AsyncComplete(_service.SendMessage(preset));
        _presetsView.Init();
        _service.OnIncomingGlobalChatMessageEvent.AddListener(OnGlobalMessage);
        ZenkFriendsService.Instance!.RelationshipChangedEvent.AddListener(OnRelationshipChanged);
    }

    public override void Deinitialize()
    {
        _service.OnIncomingGlobalChatMessageEvent.RemoveListener(OnGlobalMessage);
        ZenkFriendsService.Instance?.RelationshipChangedEvent.RemoveListener(OnRelationshipChanged);
        base.Deinitialize();
    }

    protected override void OnOpen()
    {
        if (Room != null)
        {
            UpdateSubscription();
            return;
        }
        ShowState();
        TellNotAvailable();
    }

    protected override void OnClose()
    {
        if (Room != null)
            UpdateSubscription();
        _messagesView.Clear();
    }

    /// <summary>
    /// Enters the chat room if the tab is open, and leaves it if it is closed. The tab may open or close again during a request, so the
    /// loop runs until the subscription fits the tab.
    /// </summary>
    private async void UpdateSubscription()
    {
        if (_isChanging)
            return;
        _isChanging = true;
        _loadIndicator.SetActive(true);
        _messagesView.SetState("");
        try
        {
            // IsOpened changes only after OnOpen and OnClose, which call this method.
            await AsyncDialogs.NextFrame().AsTask();
            while (IsOpened != _service.IsSubscribed)
            {
                var isWanted = IsOpened;
                await (isWanted ? _service.Subscribe(Room!) : _service.Unsubscribe());
                if (isWanted && !_service.IsSubscribed)
                {
                    // The menu already shows that the connection is lost.
                    if (ZenkPlayerApi.Instance.IsConnectedAndReady)
                        TellNotAvailable();
                    break;
                }
                _log.Info(isWanted ? "Connected to global chat " + Room : "Disconnected from global chat");
            }
        }
        catch (Exception failure)
        {
            // Errors don't matter to a player who leaves the chat.
            _log.Warning(failure.Message, this);
        }
        _isChanging = false;
        if (this == null)
            return;
        _loadIndicator.SetActive(false);
        ShowState();
    }

    private void ShowState() =>
        _messagesView.SetState(Texts.Get(_service.IsSubscribed ? "Chat/Connected" : "Dialogs/GlobalChatNotAvailable"));

    private static void TellNotAvailable() => Dialogs.Message(Texts.Get("Dialogs/Attention"), Texts.Get("Dialogs/GlobalChatNotAvailable"));

    private void OnRelationshipChanged(RelationshipChangedArgs e) => _messagesView.RefreshSender(e.PlayerId);

    private void OnGlobalMessage(IncomingGlobalChatMsgEventArgs e)
    {
        if (IsOpened)
            _messagesView.AppendMessage(e.ChatMessage);
    }

    private void OnMessageClicked(ZenkChatMessage message, PointerEvent e)
    {
        if (message.Sender is { } sender && !sender.IsLocal())
            _friendPopup.Show(sender, e.Position);
    }
}
