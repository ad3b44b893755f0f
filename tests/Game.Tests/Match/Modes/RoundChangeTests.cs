/*
 * Checks that the change to the next round cleans up what the last one left behind. One test
 * compares a text of visible traces before the mess and after the change, the other throws a
 * grenade so late that the change catches it in flight. Both depend on timing: they step until a
 * given time in the current state, act shortly before it ends, and assert that it has not ended
 * too early.
 */
using Korvanth.Vashmere.Cameras;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

public sealed class RoundChangeTests
{
    /// <summary>
    /// The length is how many seconds the end state lasts. It is followed by the state in which the
    /// next round begins.
    /// </summary>
    [Theory]
    [InlineData("Defuse", RoundEnd, 6, RoundStarting)]
    [InlineData("DeathMatch", Warmup, 20, Starting)]
    public void Nothing_of_a_round_is_left_when_the_next_one_begins(string mode, byte end, double length, byte start)
    {
        using var match = new ModeBed(2, mode, "Saltgate");
        match.Begin(2);
        match.Reach(end);
        // This clean picture is the measure for the end of the test, so it has to be taken before
        // anything is thrown or dropped.
        var before = match[0].Do(Traces);
        // For Defuse this waits until 6 - 3.5 = 2.5 seconds. The 2.6 seconds further down then
        // lead to about 5.1, which leaves 0.9 for the kill before the state changes.
        while (match[0].Do(() => GameRpcHelper.GetElapsedTime()) < length - 3.5)
            match.Step();
        match[0].Do(MakeTraces);
        match.Rush(2.6);
        // The kill comes last, so that its traces are still fresh when the round changes.
        match.Kill(0, 1);
        match.Step();
        Assert.Equal(end, match.State(0));
        // Without this check the test would also pass if no traces had been made at all.
        Assert.NotEqual(before, match[0].Do(Traces));

        match.Until(() => match.State(0) == start);
        match.Step();
        Assert.Equal(before, match[0].Do(Traces));
    }

    [Fact]
    public void A_grenade_thrown_at_the_end_of_a_round_does_not_come_back()
    {
        using var match = new ModeBed(2, "Defuse", "Saltgate");
        match.Begin(2);
        match.Reach(RoundPlaying);
        match.Rush(3);
        match.Kill(0, 1);
        match.Reach(RoundEnd);
        // The grenade is handed over after the round is decided, so that it belongs to the round
        // that is about to end.
        match[0].Do(() => GameController.Instance.SetPlayerWeapon(WeaponId.GrenadeHE));
        // The end state lasts 6 seconds. Pressing at 5.3 and releasing at 5.7 puts the throw just
        // before the change.
        RunUntil(5.3);
        match[0].Input.PressMouse(0);
        RunUntil(5.7);
        match[0].Input.ReleaseMouse(0);
        match.Until(() =>
            match[0].Do(() => GameController.Instance.PlayerController!.Weaponry.CurrentWeapon) is GrenadeController { IsThrown: true }
        );

        // The throw must still fall into the old round, or the test would prove nothing.
        Assert.Equal(RoundEnd, match.State(0));
        match.Reach(RoundStarting);
        Assert.False(match[0].Do(() => GameController.Instance.PlayerController!.Weaponry.HasWeapon(WeaponId.GrenadeHE)));

        void RunUntil(double seconds)
        {
            // Single steps keep the overshoot to one frame, which matters with only 0.3 seconds
            // left after the release.
            while (match[0].Do(() => GameRpcHelper.GetElapsedTime()) < seconds)
                match.Step();
        }
    }

    private static void MakeTraces()
    {
        var body = GameController.Instance.PlayerController!;
        // Where grenades can't be sent over the network, only the dropped weapons and the later
        // kill leave traces.
        WeaponId[] grenades = GrenadeManager.IsNetworkReady ? [WeaponId.GrenadeHE, WeaponId.GrenadeSmoke, WeaponId.GrenadeFlash] : [];
        foreach (var kind in grenades)
            GrenadeManager.Instance.Throw(kind, body.Transform.Position + Vector3.UnitY, Vector3.UnitY, 0, ThrowType.Near);
        body.Weaponry.DropAllWeapons();
    }

    /// <summary>Everything that players can still see of what has happened.</summary>
    private static string Traces() =>
        string.Join(
            '\n',
            (string[])
                [
                    .. Scenes.FindAll<ParticleEffect>().Where(effect => effect.IsPlaying).Select(effect => effect.Name),
                    .. RagdollManager.Instance.ActiveRagdolls.Select(body => body.Name),
                    .. Scenes.FindAll<WeaponDropController>().Select(drop => $"{drop.WeaponId}"),
                    .. Scenes.FindAll<GrenadeEffectController>().Select(effect => effect.GetType().Name),
                    .. Scenes
                        .FindAll<KillFeedItemView>()
                        .Where(kill => kill.GetComponent<CanvasGroup>() is { Alpha: > 0 })
                        .Select(kill => kill.GetType().Name),
                    .. Scenes
                        .FindAll<CameraAnimationController>()
                        .SelectMany(camera => camera.GetComponentsInChildren<Animator>())
                        .Select(shaken => $"{shaken.Transform.LocalEulerAngles}"),
                ]
        );
}
