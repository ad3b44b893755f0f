using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>The latest messages of the public chat, and a field for new ones.</summary>
public sealed class GlobalChatMessagesView : View
{
    private const int MostMessages = 100;

    [Field]
    private GlobalChatMessagesScrollView _messagesScrollView = null!;

    [Field]
    private MessageField _inputField = null!;

    /// <summary>Receives a typed message. "#" is removed, because it marks a preset.</summary>
    public Func<string, Task>? SendHandler
    {
        set =>
            _inputField.Sent = text => text.Replace("#", "") is { Length: > 0 } plain && value != null ? value(plain) : Task.CompletedTask;
    }

    public Action<ZenkChatMessage, PointerEvent>? MessageClickHandler
    {
        set => _messagesScrollView.RowClicked = (_, message, e) => value?.Invoke(message, e);
    }

    protected override void OnCreated() => _messagesScrollView.SetMaxItems(MostMessages);

    public void AppendMessage(ZenkChatMessage message)
    {
        _messagesScrollView.Insert(message, 0);
        Show();
    }

    public void Clear() => _messagesScrollView.SetItems([]);

    /// <summary>The text in place of messages while there are none.</summary>
    public void SetState(string text) => _messagesScrollView.SetEmptyText(text);

    /// <summary>Updates the buttons of a player's messages.</summary>
    public void RefreshSender(string playerId) => _messagesScrollView.UpdateView(message => message.Sender?.Id == playerId);
}

/// <summary>A list with a highest number of items. When it is full, a new item removes the last one.</summary>
public abstract class LimitedScrollView<TView, TItem> : ScrollView<TView, TItem>
    where TView : Component
{
    public uint MaxItems { get; private set; }

    public void SetMaxItems(uint count) => MaxItems = count;

    public void Insert(TItem item, int index)
    {
        if (Items.Count >= MaxItems)
            RemoveItem(Items[^1]);
        InsertItem(item, index);
    }
}

public sealed class GlobalChatMessagesScrollView : LimitedScrollView<GlobalChatMessageRowView, ZenkChatMessage>
{
    public void SetEmptyText(string text)
    {
        EmptyText = text;
        UpdateEmptyView();
    }

    protected override void UpdateView(RowData row)
    {
        var time = TimeUtils.FromUnixTimeMilliseconds(row.Item.Timestamp);
        var isSameDay =
            row.Index + 1 < Items.Count && TimeUtils.IsSameDay(time, TimeUtils.FromUnixTimeMilliseconds(Items[row.Index + 1].Timestamp));
        row.View.SetMessage(row.Item, time, isSameDay ? "" : TimeUtils.FormatDate(time));
    }

    protected override void OnRowSelected(RowData row, PointerEvent e) { }

    protected override void OnRowDeselected(RowData row) { }
}

/// <summary>A message of the public chat. A preset, such as an invitation, has a button that accepts it.</summary>
public sealed class GlobalChatMessageRowView : ChatMessageRowView
{
    [Field]
    private Button _button = null!;

    [Field]
    private Label _buttonText = null!;

    private ChatPreset? _preset;
    private ZenkFriend? _sender;

    protected override void OnCreated() =>
        _button.Clicked += () =>
        {
            if (_preset != null && _sender != null)
                _ = AsyncDialogs.AsyncComplete(_preset.Execute(_sender));
        };

    protected override string GetSenderName(ZenkChatMessage message) =>
        message.Sender == null ? Texts.Get("Common/You") : PlayerTexts.GetDisplayName(message.Sender);

    protected override void SetMessageText(ZenkChatMessage message)
    {
        _sender = message.Sender;
        _preset = ChatPresets.TryGetPreset(message.Message, out var preset) ? preset : null;
        var canFollow = _preset != null && _sender != null && !_sender.IsLocal() && _preset.IsAvailable(_sender);
        _button.SceneObject.SetActive(canFollow);
        if (canFollow)
            _buttonText.Text = _preset!.ButtonText;
        ShowText(_preset?.MessageText ?? TextUtils.ToMessage(message.Message));
    }
}

/// <summary>A menu of presets that the player can post. Other players can then accept them with a button.</summary>
public sealed class PresetsView : PopupMenu
{
    [Field]
    private Button _openButton = null!;

    private readonly Dictionary<PopupMenuItem, string> _keys = [];

    public Action<string>? PresetSelected { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var key in ChatPresets.GetKeys())
        {
            var item = new PopupMenuItem { Text = ChatPresets.GetPreset(key)!.ButtonText };
            AddItem(item);
            _keys[item] = key;
        }
        ItemSelected = item => PresetSelected?.Invoke(_keys[item]);
    }

    public void Init() => _openButton.Clicked += Toggle;

    private void Toggle()
    {
        if (SceneObject.Active)
        {
            Hide();
            return;
        }
        // The items are created when the menu is shown for the first time.
        Show();
        foreach (var (item, key) in _keys)
            SetItemVisible(item, ChatPresets.GetPreset(key)!.CanSend(ZenkPlayerService.Instance!.Player));
        var place = _openButton.CanvasRect.Position;
        Show(place.X, place.Y, preferRight: true);
        ApplyChanges();
    }
}
