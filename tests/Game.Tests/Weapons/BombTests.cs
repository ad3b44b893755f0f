/*
 * Plays the bomb through a round with three clients: carried, planted, defused, exploded or
 * dropped. Give, Plant and WalkToSite bring it into a state by ordinary play, while the Forge
 * functions send the network calls directly, as a client that ignores the rules could. After each
 * step AllSay compares the state on all clients, which Bomb puts into a short text. The constants
 * are indices into the crowd; the texts show actor numbers, which are one higher, so Bomber
 * appears as 2.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Tests.Players;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>The bomb during a round. All clients must agree on its state.</summary>
public sealed class BombTests
{
    private const int Guard = 0,
        Bomber = 1,
        Other = 2;

    [Fact]
    public void The_bomb_is_planted_and_ticks_faster_until_it_explodes()
    {
        using var crowd = Armoury.Open(3);
        var ears = Enumerable.Range(0, 3).Select(_ => new Ear()).ToArray();
        // Each client gets its own listener, so the beeps heard by different players can be
        // compared.
        for (var i = 0; i < ears.Length; i++)
            crowd[i].Do(() => BombManager.Instance.SetListener(ears[i]));
        WalkToSite(crowd, Guard);
        Plant(crowd);
        AllSay(crowd, "planted by 2");

        // A player who joins now also hears the bomb.
        crowd[Other]
            .Do(() =>
            {
                // The player object goes away with the room, so it is unbound while it still
                // exists.
                BombManager.Instance.UnbindPlayer(crowd.Own(Other).Weaponry);
                PhotonNetwork.LeaveRoom(false);
            });
        crowd.Run(20);
        crowd.Connect(Other);
        crowd.Run(0.5);
        AllSay(crowd, "planted by 2");
        crowd.Run(17);
        AllSay(crowd, "planted by 2");
        // Needs at least ten beeps since the start; fewer would make the range throw.
        var late = ears[Other].Beeps[^10..];
        // Compares the time spanned by the last ten beeps, nine intervals, for the late player and
        // the one who stayed. Had the late one started the ticking anew, the intervals would be
        // longer and the spans would differ.
        Assert.Equal(late.Last() - late.First(), ears[Guard].Beeps[^1] - ears[Guard].Beeps[^10], 0.05f);
        Assert.InRange(ears[Guard].Interval(1), 0.9f, 1.1f);
        // The first interval is about a second and the last one a fraction of it, so the ticking
        // has sped up.
        Assert.InRange(ears[Guard].Interval(ears[Guard].Beeps.Count - 1), 0.1f, 0.3f);

        // Who was not there when it exploded is not hurt when their connection is back.
        var line = crowd[Bomber].Do(() => PhotonNetwork.Client);
        // The bomb explodes during these five seconds without a connection. Afterwards the client
        // must know the state but not apply the damage.
        Bench.PullCable(line);
        crowd.Run(5);
        Bench.PlugIn(line);
        crowd.Run(0.5);
        AllSay(crowd, "exploded");
        Assert.Equal((true, false), (IsDead(Guard), IsDead(Bomber)));

        bool IsDead(int i) => crowd[i].Do(() => PhotonNetwork.player.IsDead());
    }

    [Theory]
    [InlineData(WeaponId.DefuseKit, 5)]
    [InlineData(WeaponId.Defuser, 10)]
    public void The_bomb_is_defused_by_holding_the_button(WeaponId kit, float seconds)
    {
        using var crowd = Armoury.Open(3);
        Plant(crowd);
        crowd[Guard].Do(() => crowd.Own(Guard).Weaponry.AddWeaponById(kit));
        WalkToSite(crowd, Guard);
        crowd.Keys(Guard).MoveX = 1;
        crowd.Until(() => crowd.Own(Guard).Transform.Position.X > 2);
        crowd.Keys(Guard).MoveX = 0;
        var keys = crowd.Keys(Guard);

        keys.Action = true;
        // Lets go half a second too early, after 4.5 seconds with the kit that takes 5. The bomb
        // must stay planted.
        crowd.Run(seconds - 0.5);
        keys.Action = false;
        crowd.Run(0.5);
        AllSay(crowd, "planted by 2");

        keys.Action = true;
        // Starts again from zero: if the first 4.5 seconds still counted, the bomb would be
        // defused long before these 4.8 have passed. Half a second more makes 5.3, which is
        // enough.
        crowd.Run(seconds - 0.2);
        AllSay(crowd, "planted by 2");
        crowd.Run(0.5);
        AllSay(crowd, "defused by 1");
    }

    [Fact]
    public void A_player_who_leaves_the_room_drops_the_bomb()
    {
        using var crowd = Armoury.Open(3);
        Give(crowd);
        AllSay(crowd, "carried by 2");
        crowd[Bomber].Do(() => PhotonNetwork.LeaveRoom(false));
        crowd.Run(1);
        // Only the two who stayed are asked, as the bomber has left the room and AllSay would
        // include them. The bomb must lie on the ground as a single drop.
        Assert.All([Guard, Other], viewer => Assert.Equal(("lies", "0 Bomb"), (Bomb(crowd, viewer), crowd.Drops(viewer))));
    }

    [Fact]
    public void Players_cannot_plant_or_defuse_for_others()
    {
        using var crowd = Armoury.Open(3);
        Give(crowd);
        var bomber = crowd.Own(Bomber).ViewId;
        // Each client is listed twice, so two such messages are announced for each, before the
        // first call is sent.
        foreach (var client in (int[])[Guard, Guard, Bomber, Bomber, Other, Other])
            crowd[client].Expect("Invalid bomber");
        Forge("PlantBombViaServer", bomber, new Vector3(0, 0, 20), 0f);
        Forge("PlantBombViaServer", -1, new Vector3(0, 0, 20), 0f);
        Forge("FixInactiveBomberViaServer", bomber, Vector3.Zero, Vector3.UnitZ);
        AllSay(crowd, "carried by 2");

        // The refused calls must not have disturbed the bomb, so the real bomber can still plant
        // it.
        Plant(crowd);
        // The call comes from Other but names the player of Guard, so it must not start a defusal.
        Forge("StartDefuseViaServer", crowd.Own(Guard).ViewId, -1, 0f);
        AllSay(crowd, "planted by 2");

        void Forge(string call, params object[] arguments)
        {
            crowd[Other].Do(() => BombManager.Instance.GetNetworkView().RPC(call, PhotonTargets.AllGlobalBuffered, arguments));
            crowd.Run(0.3);
        }
    }

    [Fact]
    public void Players_cannot_move_or_end_the_bomb_with_messages()
    {
        using var crowd = Armoury.Open(3);
        Give(crowd);
        foreach (var client in (int[])[Guard, Bomber, Other])
            crowd[client].Expect("cannot be planted");
        // The right player sends this, but the place is 30 units below the ground.
        Forge(Bomber, "PlantBombViaServer", crowd.Own(Bomber).ViewId, new Vector3(0, -30, 20), 0f);
        AllSay(crowd, "carried by 2");
        // Planting takes three seconds.
        WalkToSite(crowd, Bomber);
        crowd[Bomber].Do(() => BombManager.Instance.StartPlant());
        crowd.Run(0.5);
        // The place is valid now, but only half a second of planting has passed.
        Forge(Bomber, "PlantBombViaServer", crowd.Own(Bomber).ViewId, new Vector3(0, 0, 20), 0f);
        AllSay(crowd, "carried by 2");

        Plant(crowd);
        // Nobody can defuse the bomb from afar.
        Forge(Guard, "StartDefuseViaServer", crowd.Own(Guard).ViewId, -1, 0f);
        crowd.Run(5);
        AllSay(crowd, "planted by 2");
        WalkToSite(crowd, Guard);
        // Guard stands at the bomb but has not started to defuse it, so neither form of the final
        // call may change anything.
        Forge(Guard, "DoneViaServer", true, 1, 30f);
        Forge(Guard, "DoneViaServer", false, 0, 0f);
        Forge(Guard, "StartDefuseViaServer", crowd.Own(Guard).ViewId, -1, 0f);
        // Sent 0.3 seconds after the start, which is too early. All clients still report a planted
        // bomb, and only after five more seconds a defused one.
        Forge(Guard, "DoneViaServer", true, 1, 30f);
        AllSay(crowd, "planted by 2");
        crowd.Run(5);
        AllSay(crowd, "defused by 1");

        void Forge(int by, string call, params object[] arguments)
        {
            crowd[by].Do(() => BombManager.Instance.GetNetworkView().RPC(call, PhotonTargets.AllGlobalBuffered, arguments));
            crowd.Run(0.3);
        }
    }

    private static void Give(Crowd crowd)
    {
        crowd[Bomber].Do(() => BombManager.Instance.Carrier.SetInitBomberIsMe());
        crowd.Run(0.8);
    }

    /// <summary>
    /// Gives the bomb away only if the bomber does not carry it yet, then holds the fire button for
    /// 3.3 seconds, a little more than planting takes.
    /// </summary>
    private static void Plant(Crowd crowd)
    {
        if (Bomb(crowd, Guard) != "carried by 2")
            Give(crowd);
        WalkToSite(crowd, Bomber);
        crowd.Keys(Bomber).Fire = true;
        crowd.Run(3.3);
        crowd.Keys(Bomber).Fire = false;
    }

    /// <summary>
    /// Walks until the player has passed Z 18 and then waits for them to come to rest. Only Z is
    /// checked, so they keep the X they started with.
    /// </summary>
    private static void WalkToSite(Crowd crowd, int who)
    {
        crowd.Keys(who).MoveY = 1;
        crowd.Until(() => crowd.Own(who).Transform.Position.Z > 18);
        crowd.Keys(who).MoveY = 0;
        crowd.Run(0.3);
    }

    /// <summary>
    /// The viewer is part of both sides of the comparison, so that a failure names the client that
    /// disagrees.
    /// </summary>
    private static void AllSay(Crowd crowd, string bomb) =>
        Assert.All([Guard, Bomber, Other], viewer => Assert.Equal((viewer, bomb), (viewer, Bomb(crowd, viewer))));

    private static string Bomb(Crowd crowd, int viewer) =>
        crowd[viewer]
            .Do(() =>
            {
                var bomb = BombManager.Instance;
                // The order matters: a bomb that has exploded or been defused was also planted, so
                // the final states are asked for first.
                if (bomb.Fuse.IsDetonated())
                    return "exploded";
                if (bomb.Fuse.IsDefused)
                    return $"defused by {bomb.Fuse.Defuser?.actorID}";
                if (bomb.IsPlanted())
                    return $"planted by {bomb.Planter?.actorID}";
                // Actor numbers start at 1, so anything not above 0 means that nobody carries the
                // bomb.
                return bomb.Carrier.GetBomberActorId() > 0 ? $"carried by {bomb.Carrier.GetBomberActorId()}" : "lies";
            });

    private sealed class Ear : IBombListener
    {
        public List<float> Beeps { get; } = [];

        /// <summary>
        /// Takes the index of the later beep, so it must be at least 1.
        /// </summary>
        public float Interval(int beep) => Beeps[beep] - Beeps[beep - 1];

        public void OnBombBeep() => Beeps.Add(Time.Now);

        public void OnPlantOutsideSite() { }

        public void OnPlantStarted() { }

        public void OnBombPlanted(PhotonPlayer? planter, float duration) { }

        public void OnBombExploded(PhotonPlayer? planter) { }

        public void OnLocalDefuseStarted() { }

        public void OnBombDefused(PhotonPlayer? defuser, float timeLeft) { }
    }
}
