using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Chat;

namespace Korvanth.Vashmere.Main.Chat;

/// <summary>A list of chat messages, newest at the bottom. Older ones are loaded when the player scrolls up.</summary>
/// <typeparam name="TRow">The view that shows one message.</typeparam>
public abstract class MessagesScrollView<TRow, TMessage> : PagingScrollView<TRow, TMessage>
    where TRow : ChatMessageRowView
    where TMessage : ZenkChatMessage
{
    protected override void UpdateView(RowData row)
    {
        var time = TimeUtils.FromUnixTimeMilliseconds(row.Item.Timestamp);
        row.View.SetMessage(row.Item, time, BeginsDay(row.Index, time) ? TimeUtils.FormatDate(time) : "");
    }

    /// <summary>Whether the date is shown above the oldest loaded message.</summary>
    protected abstract bool IsDateShownOnLast { get; }

    protected override bool IsSame(TMessage a, TMessage b) =>
        a.Timestamp == b.Timestamp && a.Message == b.Message && a.Sender?.Id == b.Sender?.Id;

    protected override void OnRowSelected(RowData row, PointerEvent e) { }

    protected override void OnRowDeselected(RowData row) { }

    private bool BeginsDay(int index, DateTime time) =>
        index + 1 < Items.Count
            ? !TimeUtils.IsSameDay(time, TimeUtils.FromUnixTimeMilliseconds(Items[index + 1].Timestamp))
            : IsDateShownOnLast;
}

/// <summary>The messages of a conversation with a friend.</summary>
public sealed class ChatMessagesScrollView : MessagesScrollView<ChatMessageRowView, ZenkChatMessage>
{
    /// <summary>Tells the player that the other one has blocked them.</summary>
    [Field]
    private SceneObject _blockedMessage = null!;

    protected override bool IsDateShownOnLast => IsFullyLoaded;

    public void ShowBlocked() => _blockedMessage.SetActive(true);

    public override void ResetState()
    {
        base.ResetState();
        _blockedMessage.SetActive(false);
    }

    protected override void OnRowCleared(RowData row) => row.View.Clear();
}
