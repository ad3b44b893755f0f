using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.CaptureTheFlag;
using Korvanth.Vashmere.Match.KingOfTheHill;
using Korvanth.Vashmere.Match.Pumpkins;
using Korvanth.Vashmere.Match.WinterHat;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

/// <summary>
/// What players earn for their team while the master client has no connection. Even numbers are Guards, odd ones Raiders, and the first
/// player is the master client.
/// </summary>
public sealed class SilentMasterTests
{
    private static readonly BulletHitData _deadly = new() { bone = BipedBone.Head, damage = 500 };

    /// <summary>The server only replaces a master client that was silent for longer.</summary>
    private const double Patience = 4;

    [Fact]
    public void Every_kill_is_one_point_even_if_the_next_master_client_is_also_lost()
    {
        using var match = new ModeBed(4, "DeathMatch", "MerryYard", GameType.Private);
        match.Begin(4);
        match.Reach(Playing);
        match.Rush(5);
        match.Kill(0, 1);
        match.Rush(1);
        Assert.Equal((1, 0), match.Scores());

        // The room forwards both kills in the same message. The master client hears of its death when it is back.
        match.PullCable(0);
        match.Hit(3, 0, WeaponId.AKR, _deadly);
        match.Hit(3, 2, WeaponId.AKR, _deadly);
        match.Rush(Patience - 1);
        Assert.Equal((1, 0), Scores(match, 3));
        match.PullCable(1);
        match.Until(() => IsMaster(match, 2), 2 * Patience);
        match.Rush(0.5);
        Assert.Equal((1, 2), Scores(match, 3));

        match.PlugIn(0);
        match.PlugIn(1);
        match.Rush(1);
        Assert.Equal((1, 2), match.Scores());
        MakeMaster(match, 0);
        match.Rush(8);
        Assert.Equal((1, 2), match.Scores());
        match.Kill(0, 3);
        match.Rush(1);
        Assert.Equal((2, 2), match.Scores());
    }

    /// <summary>
    /// The master client is back before the server has replaced it, or it is replaced, perhaps even without any connection, and becomes master
    /// client again.
    /// </summary>
    [Theory]
    [InlineData(3)]
    [InlineData(6)]
    [InlineData(20)]
    public void The_same_master_client_misses_no_point(double silence)
    {
        using var match = new ModeBed(3, "DeathMatch", "MerryYard", GameType.Private);
        match.Begin(3);
        match.Reach(Playing);
        match.Rush(5);
        match.PullCable(0);
        match.Kill(1, 2);
        match.Rush(silence);
        match.PlugIn(0);
        match.Rush(0.5);
        if (silence > Patience)
            MakeMaster(match, 0);
        match.Rush(5);
        match.Kill(0, 1);
        match.Rush(1);
        Assert.Equal((1, 1), match.Scores());
    }

    [Fact]
    public void A_captured_flag_is_a_point()
    {
        using var match = new ModeBed(3, "CaptureTheFlag", "SaltPans");
        match.Begin(3);
        match.Reach(Playing);
        match.Rush(4);
        match.Bring(2, Base(Team.Tr));
        match.Until(() => match[1].Do(() => FlagManager.Instance.GetFlagState(Team.Tr).Status) == FlagStatus.Carried, 5);
        match.Bring(2, Base(Team.Ct) + new Vector3(6, 0, 0));
        match.PullCable(0);
        match.Bring(2, Base(Team.Ct));
        match.Until(() => match[1].Do(() => FlagManager.Instance.GetFlagState(Team.Tr).Status) == FlagStatus.AtBase, 2);
        AssertPoints(match, (1, 0));

        Vector3 Base(Team team) => match[1].Do(() => FlagManager.Instance.GetBase(team)) + Vector3.UnitY * 0.2f;
    }

    [Fact]
    public void A_pumpkin_in_the_gate_brings_its_points()
    {
        using var match = new ModeBed(3, "PumpkinMayhem", "VesperHill", GameType.Private);
        match.Begin(3);
        match.Reach(Playing);
        match.Until(() => match.IsAlive(2));
        var (place, forward) = match[2]
            .Do(() =>
            {
                var gate = Scenes.FindAll<HalloweenGate>().Single(gate => gate.Points == 2).Transform;
                return (gate.Position - gate.Forward * 1.5f, gate.Forward);
            });
        match.Bring(2, place);
        match.PullCable(0);
        match[2].Do(() => GrenadeManager.Instance.Throw(WeaponId.GrenadeHE, place, forward, movementSpeed: 0, ThrowType.Far));
        AssertPoints(match, (2, 0));
    }

    [Fact]
    public void Every_second_with_the_hat_is_a_point()
    {
        using var match = new ModeBed(3, "WinterHat", "Candlemere", GameType.Private);
        match.Begin(3);
        match.Reach(Playing);
        match.Rush(1);
        match.Bring(1, match[1].Do(() => SantaClauseManager.Instance.HatPosition));
        match.Until(() => match[0].Do(() => SantaClauseManager.Instance.CarrierId) == match.Number(1), 5);
        match.Rush(2);

        match.PullCable(0);
        match.Rush(2);
        match.Kill(2, 1);
        match.Until(() => match[2].Do(() => !SantaClauseManager.Instance.HasSanta), 3);
        var seconds = match[2].Do(() => PhotonNetwork.time - SantaClauseManager.Instance.TakenAt);
        match.Rush(Patience);
        match.PlugIn(0);
        // The former master client has not seen how the hat was lost.
        MakeMaster(match, 0);
        match.Rush(2);
        Assert.InRange(match.Scores().Tr, seconds - 1.5, seconds + 1);
    }

    [Fact]
    public void The_hill_can_be_taken_and_every_second_is_a_point()
    {
        using var match = new ModeBed(3, "KingOfTheHill", "SaltPans", GameType.Private);
        match.Begin(3);
        match.Reach(Playing);
        match.Rush(2);
        var hill = Hill(match);
        match.Bring(2, hill + new Vector3(0, 0, 12));
        Assert.Equal((0, 0), match.Scores());
        match.PullCable(0);
        match.Bring(2, hill);
        match.Rush(8);
        var score = Scores(match, 1).Ct;
        // Two seconds to take it, after at most two seconds on the way and until the silence is noticed.
        Assert.InRange(score, 4, 8);
        match.PlugIn(0);
        match.Rush(1);
        Assert.All([0, 1, 2], i => Assert.Equal(Team.Ct, Holder(match, i)));
        MakeMaster(match, 0);
        match.Rush(4);
        Assert.InRange(match.Scores().Ct, score + 4, score + 6);
    }

    [Fact]
    public void The_last_point_on_the_hill_must_be_held_for_five_seconds()
    {
        using var match = new ModeBed(3, "KingOfTheHill", "SaltPans", GameType.Private);
        match.Begin(3);
        match.Reach(Playing);
        match.Rush(2);
        match.Bring(2, Hill(match));
        match.Until(() => Holder(match, 1) == Team.Ct, 5);
        match[0].Do(() => PhotonNetwork.room!.AddTeamScore(Team.Ct, 97 - PhotonNetwork.room!.GetTeamScore(Team.Ct)));
        match.Rush(0.2);

        // The seconds until the next master client counts are more than the points that are left.
        match.PullCable(0);
        match.Until(() => match.State(1) == RoundPlaying, Patience + 1);
        Assert.Equal((99, 0), Scores(match, 1));
        match.PlugIn(0);
        match.Rush(0.5);
        match.PullCable(1);
        match.Rush(3.5);
        Assert.Equal((RoundPlaying, (99, 0)), (match.State(2), Scores(match, 2)));
        match.Rush(2.5);
        Assert.Equal((Winners, (100, 0)), (match.State(2), Scores(match, 2)));
    }

    private static Vector3 Hill(ModeBed match) =>
        match[0].Do(() => SceneObject.FindByTag("CaptureZone")!.Transform.Position + Vector3.UnitY);

    private static Team Holder(ModeBed match, int i) =>
        match[i].Do(() => ((KingOfTheHillController)GameController.Instance).GetDominantTeam());

    /// <summary>Everybody sees these scores when the master client was replaced, has returned, and is master client again.</summary>
    private static void AssertPoints(ModeBed match, (int Ct, int Tr) points)
    {
        match.Rush(Patience + 1);
        Assert.Equal(points, Scores(match, 1));
        match.PlugIn(0);
        MakeMaster(match, 0);
        match.Rush(1);
        Assert.Equal(points, match.Scores());
    }

    private static bool IsMaster(ModeBed match, int i) => match[i].Do(() => PhotonNetwork.isMasterClient);

    private static void MakeMaster(ModeBed match, int i)
    {
        var number = match.Number(i);
        match.Until(() => match[i].Do(() => PhotonNetwork.masterClient?.actorID) is { } now && now != number, 3);
        // Before that, the server does not know whether something from before the silence is still on its way.
        match.Rush(0.2);
        match
            .Bench.Clients.First(client => client.Do(() => PhotonNetwork.isMasterClient))
            .Do(() => PhotonNetwork.SetMasterClient(PhotonPlayer.Find(number)!));
        match.Until(() => IsMaster(match, i), 3);
    }

    private static (int Ct, int Tr) Scores(ModeBed match, int i) =>
        match[i].Do(() => (PhotonNetwork.room!.GetTeamScore(Team.Ct), PhotonNetwork.room!.GetTeamScore(Team.Tr)));
}
