using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Spectator;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.CaptureTheFlag;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>Complete clients play capture the flag. Even numbers are Guards, odd ones Raiders.</summary>
public sealed class FlagMatchTests
{
    private static Vector3 Base(ModeBed match, Team team) =>
        match[0].Do(() => Scenes.FindAll<FlagSpawnPoint>().First(point => point.Team == team).Transform.Position + Vector3.UnitY * 0.2f);

    private static FlagStatus Flag(ModeBed match, int i, Team team) => match[i].Do(() => FlagManager.Instance.GetFlagState(team).Status);

    /// <summary>What the display tells this player about the flags.</summary>
    private static string Told(ModeBed match, int i) =>
        match[i].Do(() => Scenes.FindFirst<FlagStateView>() is { IsShown: true } view ? view.GetComponent<AlertStateView>()!.Text : "");

    private static bool IsWatching(ModeBed match, int i) => match[i].Do(() => SpectatorHud.Instance!.IsOpened);

    [Fact]
    public void A_flag_is_taken_dropped_returned_and_captured()
    {
        using var match = new ModeBed(4, "CaptureTheFlag", "SaltPans");
        match.Begin(3);
        match.Reach(Playing);
        match.Rush(4);
        var (guards, raiders) = (Base(match, Team.Ct), Base(match, Team.Tr));

        match.Bring(0, raiders);
        match.Until(() => Flag(match, 1, Team.Tr) == FlagStatus.Carried, 5);
        match.Rush(0.2);
        Assert.Equal("You have the flag. Bring it home!", Told(match, 0));
        Assert.StartsWith("The enemy has your flag", Told(match, 1));
        Assert.StartsWith("Your team has the flag", Told(match, 2));
        match.Kill(1, 0);
        match.Until(() => Flag(match, 2, Team.Tr) == FlagStatus.Dropped, 5);
        // The way back into the match is long. Meanwhile, players see how their teammates fare.
        match.Until(() => IsWatching(match, 0), 6);
        match.Bring(1, raiders);
        match.Until(() => Flag(match, 2, Team.Tr) == FlagStatus.AtBase, 5);
        match.Rush(0.2);
        Assert.Equal("", Told(match, 1));
        Assert.Equal((0, 0), match.Scores());

        match.Until(() => match.IsAlive(0), 10);
        Assert.False(IsWatching(match, 0));
        match.Bring(1, guards + new Vector3(30, 0, 0));
        match.Bring(2, raiders);
        match.Until(() => Flag(match, 1, Team.Tr) == FlagStatus.Carried, 5);
        // A dead player who watches the carrier doesn't have the flag.
        match.Kill(1, 0);
        match.Until(() => match[0].Do(() => PlayerControls.Instance!.Player != null), 6);
        match.Rush(0.2);
        Assert.StartsWith("Your team has the flag", Told(match, 0));
        match.Leave(0);
        match.Join(3);
        Assert.Equal(FlagStatus.Carried, Flag(match, 3, Team.Tr));
        match.Bring(2, guards);
        match.Until(() => match.Scores() == (1, 0), 5);
        Assert.Equal(FlagStatus.AtBase, Flag(match, 3, Team.Tr));

        // A dead player without teammates sees their own base, not what their killer does at the other one.
        match.Kill(2, 1);
        match.Until(() => IsWatching(match, 1), 6);
        var camera = match[1].Do(() => GameController.Instance.MainCamera.Transform.Position);
        Assert.True(Vector3.Distance(camera, raiders) < Vector3.Distance(camera, guards));
    }
}
