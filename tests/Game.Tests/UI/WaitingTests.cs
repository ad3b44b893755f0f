/*
 * Checks what players see while a task runs and after it has failed. The tests hand over tasks
 * they complete themselves, or ones that have already failed, step the client, and compare the
 * titles of the open dialogs through Seen. They cover the dialogs that report a failure, the
 * waiting that leaves it to the caller, the notice about an overloaded server and the removal of a
 * friend.
 */
using Korvanth.RpcSupport;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;

namespace Korvanth.Vashmere.Tests.UI;

public class WaitingTests
{
    private sealed class LobbyIsFullRpcException() : RpcException(7);

    private sealed class StrangeRpcException() : RpcException(77);

    private static readonly string[] _nothing = [];

    /// <summary>
    /// Steps twice before looking, so that dialogs opened or closed by a continuation have had time
    /// to appear or vanish. An empty array means that no dialog is open.
    /// </summary>
    private static string[] Seen(Client client)
    {
        client.Step(2);
        return [.. Scenes.FindAll<Dialog>().Select(d => d.Title)];
    }

    [Fact]
    public void A_dialog_shows_progress_and_failures_of_a_task()
    {
        using var client = GameContent.With();
        var work = new TaskCompletionSource<string>();
        string? result = null;
        // The result is assigned only after the wait has ended, so it shows whether and with what
        // value AsyncComplete returned.
        async Task Run(Task<string> work) => result = await AsyncDialogs.AsyncComplete(work);
        _ = Run(work.Task);
        Assert.Equal(["One moment"], Seen(client));
        work.SetResult("found");
        client.Step();
        Assert.Equal("found", result);
        Assert.Equal(_nothing, Seen(client));

        // The first failure has a text of its own, the second gets a general one that quotes its
        // number 77, and the third, which is no RpcException, gets one without a number.
        foreach (
            var (failure, message) in new (Exception, string)[]
            {
                (new LobbyIsFullRpcException(), "This party is full."),
                (new StrangeRpcException(), "The server couldn't do that. Please try again in a moment. (Error 77, 0)"),
                (new IOException("no way"), "That didn't work. Please try again."),
            }
        )
        {
            client.Expect(failure.Message);
            // Set to something other than null, so that the null found below proves that
            // AsyncComplete returned normally after the failure instead of throwing.
            result = "";
            _ = Run(Task.FromException<string>(failure));
            Assert.Equal(["Error"], Seen(client));
            Assert.Null(result);
            var dialog = Scenes.FindFirst<Dialog>()!;
            Assert.Contains(dialog.GetComponentsInChildren<Label>(), l => l.Text == message);
            // The second click of a double click would not count on a dialog that has just come up.
            client.Step(30);
            client.Input.Click(dialog.GetComponentInChildren<Button>()!);
            client.Step(2);
            Assert.Equal(_nothing, Seen(client));
        }
    }

    [Fact]
    public void A_caller_can_handle_a_failure_without_a_dialog()
    {
        using var client = GameContent.With();
        var view = new SceneObject("View").AddComponent<View>();
        view.Hide();
        var work = new TaskCompletionSource();
        var shown = AsyncDialogs.AwaitWithView(view, work.Task);
        var waited = AsyncDialogs.AwaitWithProgress(work.Task);
        // No step has run yet, so the view must appear during the call itself.
        Assert.True(view.IsVisible);
        work.SetException(new IOException("no way"));
        client.Step();
        Assert.False(view.IsVisible);
        // Both tasks pass the failure on to the caller. Task.Exception wraps it in an
        // AggregateException, so the message is read from the inner one.
        Assert.Equal(("no way", "no way"), (shown.Exception!.InnerException!.Message, waited.Exception!.InnerException!.Message));
        Assert.Equal(_nothing, Seen(client));
    }

    [Fact]
    public void An_overloaded_server_is_reported_once()
    {
        using var client = GameContent.With();
        var heard = "";
        EmojiDialog.Instance.ShowServerOverloaded(() => heard += "first");
        EmojiDialog.Instance.ShowServerOverloaded(() => heard += "second");
        client.Step();
        client.Input.Click(EmojiDialog.Instance.GetComponentInChildren<Button>()!);
        client.Step();
        // The second call replaces the callback of the first, and one click both runs it and hides
        // the dialog.
        Assert.Equal(("second", false), (heard, EmojiDialog.Instance.IsVisible));
    }

    [Fact]
    public void Removing_a_friend_needs_a_confirmation()
    {
        using var client = GameContent.With();
        var action = new RemoveFriendAction();
        var friend = new ZenkFriend { Id = "7", Relationship = RelationshipStatus.Friend };
        Assert.True(action.IsAvailable(friend));
        Assert.False(action.IsAvailable(new ZenkFriend { Id = "8", Relationship = RelationshipStatus.Blocked }));
        // Nobody is signed in, so requests fail.
        var removal = action.Execute(friend);
        client.Step();
        client.Input.Click(Scenes.FindFirst<Dialog>()!.GetComponentsInChildren<Button>()[0]);
        client.Step(4);
        // This is false for a task that is pending, cancelled or failed, so it also proves that no
        // exception left Execute.
        Assert.True(removal.IsCompletedSuccessfully);
        Assert.Equal(_nothing, Seen(client));
    }
}
