using Korvanth.RpcSupport;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;

namespace Korvanth.Tests.Game.UI;

public class WaitingTests
{
    private sealed class LobbyIsFullRpcException() : RpcException(7);

    private sealed class StrangeRpcException() : RpcException(77);

    private static readonly string[] _nothing = [];

    private static string[] Seen(Client client)
    {
        client.Step(2);
        return [.. Scenes.FindAll<Dialog>().Select(d => d.Title)];
    }

    [Fact]
    public void Work_is_waited_for_and_its_failure_is_told()
    {
        using var client = GameContent.With();
        var work = new TaskCompletionSource<string>();
        string? result = null;
        async Task Run(Task<string> work) => result = await AsyncDialogs.AsyncComplete(work);
        _ = Run(work.Task);
        Assert.Equal(["One moment"], Seen(client));
        work.SetResult("found");
        client.Step();
        Assert.Equal("found", result);
        Assert.Equal(_nothing, Seen(client));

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
            result = "";
            _ = Run(Task.FromException<string>(failure));
            Assert.Equal(["Error"], Seen(client));
            Assert.Null(result);
            var dialog = Scenes.FindFirst<Dialog>()!;
            Assert.Contains(dialog.GetComponentsInChildren<Label>(), l => l.Text == message);
            client.Input.Click(dialog.GetComponentInChildren<Button>()!);
            client.Step(2);
            Assert.Equal(_nothing, Seen(client));
        }
    }

    [Fact]
    public void A_caller_may_tell_of_a_failure_himself()
    {
        using var client = GameContent.With();
        var view = new SceneObject("View").AddComponent<View>();
        view.Hide();
        var work = new TaskCompletionSource();
        var shown = AsyncDialogs.AwaitWithView(view, work.Task);
        var waited = AsyncDialogs.AwaitWithProgress(work.Task);
        Assert.True(view.IsVisible);
        work.SetException(new IOException("no way"));
        client.Step();
        Assert.False(view.IsVisible);
        Assert.Equal(("no way", "no way"), (shown.Exception!.InnerException!.Message, waited.Exception!.InnerException!.Message));
        Assert.Equal(_nothing, Seen(client));
    }

    [Fact]
    public void Full_servers_are_told_of_once()
    {
        using var client = GameContent.With();
        var heard = "";
        EmojiDialog.Instance.ShowServerOverloaded(() => heard += "first");
        EmojiDialog.Instance.ShowServerOverloaded(() => heard += "second");
        client.Step();
        client.Input.Click(EmojiDialog.Instance.GetComponentInChildren<Button>()!);
        client.Step();
        Assert.Equal(("second", false), (heard, EmojiDialog.Instance.IsVisible));
    }

    [Fact]
    public void A_friend_is_removed_only_by_those_who_mean_it()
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
        Assert.True(removal.IsCompletedSuccessfully);
        Assert.Equal(_nothing, Seen(client));
    }
}
