/*
 * Checks what a third client sees that joins as a spectator of a match between one Ct and one Tr
 * player. Teams are chosen after everybody has joined, and the test waits until the players exist
 * on the spectator's client before it looks at them. Watched and SeesKiller read the view of a
 * given client through Do.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Match;

public sealed class SpectatorTests
{
    [Fact]
    public void Spectators_see_through_the_eyes_of_teammates_and_how_they_die()
    {
        using var match = new MatchBed(3) { GameType = GameType.FriendsOnly };
        for (var i = 0; i < 3; i++)
            match.Join(i);
        match.Choose(0, Team.Ct);
        match.Choose(1, Team.Tr);
        match.Choose(2, Team.Spectator);
        match.Until(() => match.State(2) == Playing && match.See(2, 0) != null && match.See(2, 1) != null);
        match.Until(() => Watched(match) != null);

        match[2].Do(() => SpectatorHud.Instance!.SelectPlayer(PhotonNetwork.playerList[1]));
        // See(2, 1) is player 1 as it exists on client 2, so both sides are objects of the same
        // client.
        Assert.Equal(match.See(2, 1), Watched(match));
        match.Kill(0, 1);
        match.Until(() => Watched(match) == match.See(2, 0));

        // A dead player who only watches from now on no longer sees the picture of their killer.
        match.Until(() => SeesKiller(match, 1));
        // The picture was up just before this, so the check below cannot pass merely because it
        // never appeared.
        match.Choose(1, Team.Spectator);
        match.Run(0.2);
        Assert.False(SeesKiller(match, 1));

        match.End();
        match.Until(() => Enumerable.Range(0, 3).All(i => match.Exits(i).Contains("finished")));
    }

    [Fact]
    public void Spectators_see_who_has_the_bomb()
    {
        using var match = new MatchBed(3, "Defuse", "Saltgate") { GameType = GameType.FriendsOnly };
        for (var i = 0; i < 3; i++)
            match.Join(i);
        match.Choose(0, Team.Ct);
        match.Choose(1, Team.Tr);
        match.Choose(2, Team.Spectator);
        // Exactly one player may be marked, as seen on the spectator's client.
        match.Until(() => match[2].Do(() => Scenes.FindAll<PlayerNavigateView>().Count(HasBomb)) == 1, 90);

        static bool HasBomb(PlayerNavigateView player) => player.Transform.Find("Extra")!.SceneObject.Active;
    }

    private static bool SeesKiller(MatchBed match, int i) => match[i].Do(() => GameController.Instance.Display.ScreenshotView.IsVisible);

    private static PlayerController? Watched(MatchBed match) => match[2].Do(() => PlayerControls.Instance!.Player);
}
