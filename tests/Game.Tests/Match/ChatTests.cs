/*
 * Drives three clients through one match and checks which of them receive a chat message. The test
 * is one long story: nothing is cleared between its stages, so the expected strings grow and the
 * stages depend on their order. Read joins the messages a client holds, so one comparison covers
 * their text, order and number.
 */
using Korvanth.Vashmere.Game.UI.Chat;
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Tests.Match;

public sealed class ChatTests
{
    [Fact]
    public void Chat_messages_reach_the_right_players()
    {
        using var match = new MatchBed(3);
        for (var i = 0; i < 3; i++)
            match.Join(i);
        match.Choose(0, Team.Ct);
        match.Choose(1, Team.Tr);
        match.Choose(2, Team.Ct);
        match.Until(() => Enumerable.Range(0, 3).All(i => match.Player(i) != null));
        match.Run(0.5);

        // The player writes with the keyboard: the chat's key, some letters, and Enter.
        match[0].Input.Tap(Key.Y);
        match.Run(0.5);
        match[0].Input.Type("hello");
        match.Run(0.1);
        match[0].Input.Tap(Key.Enter);
        match.Run(0.3);
        match[0].Do(() => Assert.True(GameChatHud.Instance!.IsOpened));
        match[0].Do(() => ChatManager.Instance.SendToTeam("left"));
        match.Run(0.3);
        // Client 2 is on the sender's team and client 1 is not, so the two results differ in the
        // team's string.
        Assert.Equal(("hello", "left"), Read(match, 2));
        Assert.Equal(("hello", ""), Read(match, 1));

        match[1].Do(() => ChatManager.Instance.Mute(PhotonNetwork.playerList[0]));
        match[0].Do(() => ChatManager.Instance.SendToAll("again"));
        match.Run(0.3);
        Assert.Equal("hello", Read(match, 1).All);
        Assert.Equal("hello again", Read(match, 2).All);

        // The dead must not help the living.
        match.Run(5);
        match.Kill(1, 2);
        // Client 2 has just been killed and client 0 is alive, so client 0's list must stay as it
        // was.
        match[2].Do(() => ChatManager.Instance.SendToAll("behind you"));
        match.Run(0.3);
        Assert.Equal("hello again", Read(match, 0).All);

        for (var i = 0; i < 50; i++)
            match[0].Do(() => ChatManager.Instance.SendToAll(new string('x', 20_000)));
        match.Run(0.3);
        // Sent in full, this would be a million letters. The upper bound covers everything client
        // 2 holds, not one message.
        Assert.InRange(Read(match, 2).All.Length, 200, 2000);
    }

    private static (string All, string Team) Read(MatchBed match, int i) =>
        match[i]
            .Do(() =>
                (
                    string.Join(' ', ChatManager.Instance.AllMessages.Select(entry => entry.Text)),
                    string.Join(' ', ChatManager.Instance.TeamMessages.Select(entry => entry.Text))
                )
            );
}
