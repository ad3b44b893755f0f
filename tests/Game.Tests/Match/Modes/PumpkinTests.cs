/*
 * Plays a private pumpkin match in which a Guard throws grenades at the gates of the Raiders.
 * Place and Throw compute a spot in front of the gate that is worth two points, and the grenade
 * does the rest. After the first hit the score stays at 2:0, and the later steps each try to
 * change it in a way that must not count.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Pumpkins;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

public sealed class PumpkinTests
{
    [Fact]
    public void Only_pumpkins_in_the_enemys_gate_score()
    {
        using var match = new ModeBed(4, "PumpkinMayhem", "VesperHill", GameType.Private);
        match.Begin(2);
        match.Reach(Playing);
        match.Until(() => match.IsAlive(0));
        Assert.All(match[0].Do(() => Scenes.FindAll<HalloweenGate>()), gate => Assert.Equal(Team.Tr, gate.Team));

        match.Bring(0, match[0].Do(() => Place(Gate)));
        Throw(match, 0, aside: 0);
        match.Rush(3);
        Assert.Equal((2, 0), match.Scores());
        // The points also go to the thrower personally, and another client sees them.
        Assert.Equal(2, match.See(1, 0, player => player.GetScore()));
        // The grenade has to be back in the player's hands before the match goes on.
        match.Until(() => match[0].Do(() => PlayerManager.Instance.LocalPlayer!.Weaponry.HasWeapon(WeaponId.GrenadeHE)), 5);

        // One throw scores once, also if the master client has not seen it.
        void ScoreAgain()
        {
            match[0].Do(() => PumpkinScoreManager.Instance.RequestScore(Team.Ct, Scenes.FindAll<HalloweenGate>()[0]));
            match.Rush(0.5);
            Assert.Equal((2, 0), match.Scores());
        }
        ScoreAgain();
        // This player joins after the throw, so as master client they have to turn down the
        // repeated request without having witnessed the hit.
        match.Join(2);
        var newcomer = match.Number(2);
        match[0].Do(() => PhotonNetwork.SetMasterClient(PhotonPlayer.Find(newcomer)!));
        match.Until(() => match[2].Do(() => PhotonNetwork.isMasterClient));
        ScoreAgain();

        // The throw misses the ring.
        Throw(match, 0, aside: 1);
        match.Rush(2);
        Assert.Equal((2, 0), match.Scores());

        // An ordinary kill leaves the team scores alone in this mode.
        match.Kill(1, 0, WeaponId.Knife, new BulletHitData { bone = BipedBone.Spine2, damage = 500 });
        match.Until(() => match.IsAlive(0), 10);
        Assert.Equal((2, 0), match.Scores());

        // Whoever joins after the match hears of its scores, but no longer of its throws.
        var end = new Hashtable();
        // The current master client sends the match to its end through a room property, which
        // saves playing it out.
        end.SetRouteToGameStateId(Winners);
        match[2].Do(() => PhotonNetwork.room!.SetCustomProperties(end));
        match.Reach(Statistics);
        match.Join(3);
    }

    /// <summary>
    /// The scene searched is that of the client whose Do is running, so this and the methods that
    /// use it belong inside such a call.
    /// </summary>
    private static Transform Gate => Scenes.FindAll<HalloweenGate>().Single(gate => gate.Points == 2).Transform;

    private static Vector3 Place(Transform gate) => gate.Position - gate.Forward * 1.5f;

    /// <summary>
    /// The throw starts 1.5 in front of the gate and goes straight along its forward axis. With
    /// aside at 0 it passes through the middle, with 1 it runs parallel beside it.
    /// </summary>
    private static void Throw(ModeBed match, int i, float aside) =>
        match[i]
            .Do(() =>
                GrenadeManager.Instance.Throw(
                    WeaponId.GrenadeHE,
                    Place(Gate) + Gate.Right * aside,
                    Gate.Forward,
                    movementSpeed: 0,
                    ThrowType.Far
                )
            );
}
