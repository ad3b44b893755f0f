/*
 * Sets up a room in which every client can drop weapons, throw grenades and handle the bomb. Open
 * creates the crowd with a bank of sounds, a camera and a bomb site, lets every client register
 * and spawn the managers, then picks the teams and binds each player to the managers of their own
 * client. Tests start with Open and use the extension members on the crowd it returns.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tests.Players;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>Players who can drop, throw and plant things as in a match. The bomb site is around (0, 0, 20).</summary>
internal static class Armoury
{
    private static readonly WeaponId[] _weapons =
    [
        WeaponId.GrenadeHE,
        WeaponId.GrenadeSmoke,
        WeaponId.GrenadeFlash,
        WeaponId.Bomb,
        WeaponId.Defuser,
        WeaponId.DefuseKit,
    ];

    public static Crowd Open(int players)
    {
        var crowd = new Crowd(players, links: null, Prepare, _weapons);
        // Every client registers before the first one spawns anything, so each pool knows the
        // three managers by the time objects arrive.
        for (var i = 0; i < players; i++)
            crowd[i].Do(Register);
        for (var i = 0; i < players; i++)
            Enter(crowd, i);
        // Services is a routine that runs over several frames, and Bind needs the instances it
        // creates, so the room runs for a moment first.
        crowd.Run(0.5);
        for (var i = 0; i < players; i++)
        {
            crowd.TakeSide(i);
            crowd.Bind(i);
        }
        crowd.Run(0.2);
        return crowd;
    }

    private static void Register()
    {
        var pool = (Photon.NetworkObjectPool)PhotonNetwork.ObjectPool!;
        pool.RegisterSingleton<WeaponDropManager>();
        pool.RegisterSingleton<GrenadeManager>();
        pool.RegisterSingleton<BombManager>();
    }

    private static void Enter(Crowd crowd, int i) =>
        crowd[i].Do(() => new SceneObject("Starter").AddComponent<Starter>().StartRoutine(Services()));

    private static void Prepare()
    {
        Audio.LoadBank("Weapons");
        Audio.LoadBank("World");
        HitManager.Instance.Initialize(friendlyFire: false);
        RagdollManager.Instance.Init(new("Guard", "Harbour"), new("Raider", "Dust"), 1, new RagdollSettings { AutoRelease = false });
        EngineObject.Clone(Assets.Load<SceneObject>("Camera/MainCamera")!);
        new SceneObject("Canvas", typeof(Canvas));
        var site = new SceneObject("Site");
        (site.Transform.Position, site.Transform.LocalScale) = (new(0, 1, 20), new(10, 4, 10));
        site.AddComponent<BombSite>();
    }

    /// <summary>
    /// Spawns one manager after the other, each yield waiting for the step before it. The list of
    /// weapons is read once for both managers that need it.
    /// </summary>
    private static IEnumerator Services()
    {
        var weapons = WeaponManager.Instance.GetAllWeaponParameters();
        yield return WeaponDropManager.Spawn(weapons);
        yield return GrenadeManager.Spawn(weapons);
        yield return BombManager.Spawn();
    }

    /// <summary>
    /// Has no behaviour of its own; a routine needs a component to run on.
    /// </summary>
    private sealed class Starter : Component;

    extension(Crowd crowd)
    {
        // The player as their own client sees them. There must already be one, since a missing
        // player is not checked for.
        public PlayerController Own(int i) => crowd.See(i, i)!;

        // Runs inside the client, so that Instance means the managers of that client and not of
        // another.
        public void Bind(int i) =>
            crowd[i]
                .Do(() =>
                {
                    WeaponDropManager.Instance.Player = crowd.Own(i).Weaponry;
                    BombManager.Instance.BindPlayer(crowd.Own(i).Weaponry, crowd.Own(i).Hit);
                    crowd.Own(i).AttachMainCamera(Camera.Main!);
                });

        /// <summary>Every second player is a Raider.</summary>
        private void TakeSide(int i)
        {
            // With the numbers 1, 2 and 3, only player 2 becomes a Raider.
            var team = crowd.Number(i) % 2 == 0 ? Team.Tr : Team.Ct;
            crowd[i]
                .Do(() => PhotonNetwork.RaiseEvent(MatchEvents.TeamRequest, new Hashtable { [MatchEvents.WantedTeam] = team }, true, null));
        }

        /// <summary>The weapons on the ground, as one of the clients sees them.</summary>
        public string Drops(int viewer) =>
            crowd[viewer].Do(() => string.Join(", ", WeaponDropManager.Instance.Drops.Select(drop => $"{drop.DropId} {drop.WeaponId}")));
    }
}
