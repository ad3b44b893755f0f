using Korvanth.Rooms.Match;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.CaptureTheFlag;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Match.KingOfTheHill;
using Korvanth.Vashmere.Match.Pumpkins;
using Korvanth.Vashmere.Match.WinterHat;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>
/// The players of a match by their parts, and what they do. The returner loses the connection. The stayer is a teammate who does the same and
/// never loses it. The friend and the first rival do everything else.
/// </summary>
internal sealed class Cast
{
    private const int DeadlyDamage = 500;

    /// <summary>From the beginning of a round.</summary>
    private const double SecondsBeforePlanting = 16;

    private readonly Stage _stage;
    private readonly Dictionary<Team, int> _points = [];
    private Vector3 _site;

    public Cast(Stage stage, int returner)
    {
        _stage = stage;
        var team = stage.Everybody.Where(i => i % 2 == returner % 2 && i != returner).ToArray();
        if (team.Length == 0)
            // Alone, a player is compared with what they had before.
            (Stayer, Friend) = (returner, returner);
        else
            (Stayer, Friend) = (team[0], team[1]);
        (Returner, Actor) = (returner, Friend);
        Rivals = [.. stage.Everybody.Where(i => i % 2 != returner % 2)];
    }

    public int Returner { get; }
    public int Stayer { get; }
    public int Friend { get; }
    public int[] Rivals { get; }

    public int[] Twins => [Returner, Stayer];
    public bool IsAlone => Rivals.Length == 0;

    /// <summary>The friend or the first rival, who takes flags and the like.</summary>
    public int Actor { get; set; }

    /// <summary>The points that a team must have got for kills, flags and pumpkins since the last call. Null if other things count, too.</summary>
    public int? TakePoints(Team team)
    {
        _points.Remove(team, out var points);
        return _stage.Mode is "DeathMatch" or "SniperDuel" or "CaptureTheFlag" or "PumpkinMayhem" ? points : null;
    }

    private void Count(int by, int points)
    {
        var team = _stage.TeamOf(by);
        _points[team] = _points.GetValueOrDefault(team) + points;
    }

    public void Kill(int shooter, int victim)
    {
        if (Shoot(shooter, victim, BipedBone.Head, DeadlyDamage) && _stage.Mode is "DeathMatch" or "SniperDuel")
            Count(shooter, 1);
    }

    /// <summary>Hits a player with the weapon in the shooter's hands, wherever both of them are.</summary>
    /// <returns>False if one of them is not there.</returns>
    public bool Shoot(int shooter, int victim, BipedBone bone, int damage) =>
        _stage[shooter]
            .Do(() =>
            {
                var (own, target) = (GameController.Instance.PlayerController, Find(victim));
                if (own == null || target is not { IsInstantiated: true })
                    return false;
                var weapon = own.Weaponry.CurrentWeapon?.WeaponId ?? WeaponId.Knife;
                var shot = new NetworkMessage
                {
                    position = target.Transform.Position,
                    direction = Vector3.UnitZ,
                    weaponId = weapon.IsGrenade() || weapon == WeaponId.Bomb ? WeaponId.Knife : weapon,
                    hits = [new BulletHitData { bone = bone, damage = (short)damage }],
                };
                target.Hit.ApplyShot(shot, own.Hit);
                return true;
            });

    /// <summary>Finds a player on the present client. A player without a connection does not know their own number.</summary>
    private PlayerController? Find(int i) =>
        Array.Find(PhotonNetwork.playerList, player => player.UserId == _stage.UserIdOf(i)) is { } player
            ? PlayerManager.Instance.GetPlayerByActorId(player.actorID)
            : null;

    /// <summary>Ends the round by killing a whole team.</summary>
    public void EndRound()
    {
        // Without guards, nobody can defuse a planted bomb.
        var guardsLose = _stage.Mode == "Escalation" || _stage.State(Stayer) == BombPlanted || _stage.TeamOf(Rivals[0]) == Team.Ct;
        var losers = _stage.Everybody.Where(i => _stage.TeamOf(i) == (guardsLose ? Team.Ct : Team.Tr)).ToArray();
        var killer = losers.Contains(Friend) ? Rivals[0] : Friend;
        foreach (var loser in losers.Where(_stage.IsAlive))
            Kill(killer, loser);
    }

    /// <summary>Whether somebody has the bomb who never loses the connection and is not compared.</summary>
    public bool CanPlant => ((int[])[Friend, Rivals[0], Rivals[1]]).Contains(Bomber);

    private int Bomber => _stage.Everybody.First(i => _stage[i].Do(() => BombManager.Instance.Carrier.IsLocalBomber()));

    /// <summary>Brings the raider who has the bomb to a site, and waits until the bomb can be planted.</summary>
    public void GoToSite()
    {
        _site = _stage[Bomber].Do(() => BombManager.Instance.GetBombSite(BombSiteType.A).GetRandomPoint());
        _stage.Hover(Bomber, _site);
        _stage.Land(Bomber);
        _stage.Until(
            () => _stage[Stayer].Do(() => PhotonNetwork.time - PhotonNetwork.room!.GetRoundStartTime() > SecondsBeforePlanting),
            "nobody can plant"
        );
    }

    public void BeginToPlant() => _stage[Bomber].Do(() => BombManager.Instance.StartPlant());

    public void Plant() => _stage[Bomber].Do(() => BombManager.Instance.PlantBomb(_site, yaw: 0));

    /// <summary>Plants the bomb if the match has not done so, and waits until it will explode after some seconds.</summary>
    public void AwaitExplosion(double seconds)
    {
        PlantAtOnce();
        _stage.Wait(() => _stage[Stayer].Do(SecondsToExplosion) <= seconds, "the bomb does not tick");
    }

    private void PlantAtOnce()
    {
        if (_stage[Stayer].Do(() => BombManager.Instance.IsPlanted()))
            return;
        GoToSite();
        BeginToPlant();
        _stage.Run(3);
        Plant();
        _stage.Until(() => _stage[Stayer].Do(() => BombManager.Instance.IsPlanted()), "nobody plants", 5);
    }

    private static double SecondsToExplosion() =>
        BombManager.Instance.PlantTimestamp
        + ((DefuseController)GameController.Instance).BombParameters.DetonationDuration
        - PhotonNetwork.time;

    private int Defuser => _stage.TeamOf(Friend) == Team.Ct ? Friend : Rivals[0];

    /// <summary>A guard goes to the planted bomb.</summary>
    public void GoToBomb()
    {
        PlantAtOnce();
        _stage.Hover(Defuser, _stage[Defuser].Do(() => BombManager.Instance.GetBombPosition()));
        _stage.Land(Defuser);
        _stage[Defuser].Do(() => GameController.Instance.SetPlayerWeapon(WeaponId.DefuseKit));
    }

    public void BeginToDefuse() => _stage[Defuser].Input.Press(Key.E);

    public void EndDefusal()
    {
        _stage[Defuser].Input.Release(Key.E);
        if (!_stage[Defuser].Do(() => BombManager.Instance.Fuse.IsDefused))
            throw new InvalidOperationException("The bomb is not defused.");
    }

    /// <summary>Plays rounds until the returner gets the bomb.</summary>
    public void GetBomb()
    {
        for (; Bomber != Returner; _stage.ReachFight())
            PassRound();
    }

    /// <summary>Ends a round that does not count, or the match could end too early. In public ranked matches, the server counts them all.</summary>
    public void PassRound()
    {
        if (!_stage.KeepsPlaces)
            _stage.Publish(() => new() { [MatchKeys.CtScore] = 0, [MatchKeys.TrScore] = 0 });
        EndRound();
        _stage.Run(0.5);
    }

    /// <summary>Takes the enemy's flag and flies home, where <see cref="Capture"/> ends the flight.</summary>
    public void BringFlag(int i)
    {
        TakeFlag(i);
        _stage.Hover(i, _stage[i].Do(() => FlagManager.Instance.GetBase(PhotonNetwork.player.GetTeam())) + Vector3.UnitY * 0.2f);
    }

    public void TakeFlag(int i)
    {
        var enemy = _stage.TeamOf(i).GetOpposite();
        _stage.Hover(i, _stage[i].Do(() => FlagManager.Instance.GetFlagPosition(enemy)) + Vector3.UnitY * 0.2f);
        _stage.Land(i);
        _stage.Until(() => _stage[i].Do(() => FlagManager.Instance.GetFlagState(enemy).Status == FlagStatus.Carried), "a flag is taken", 5);
    }

    public void Capture(int i)
    {
        _stage.Land(i);
        Count(i, 1);
    }

    public void GoToGate(int i)
    {
        _stage.Hover(i, _stage[i].Do(() => GateOfEnemy() is var gate ? gate.Position - gate.Forward * 1.5f : default));
        _stage.Land(i);
    }

    public void ThrowPumpkin(int i)
    {
        var points = _stage[i]
            .Do(() =>
            {
                var gate = GateOfEnemy();
                GrenadeManager.Instance.Throw(WeaponId.GrenadeHE, gate.Position - gate.Forward * 1.5f, gate.Forward, 0, ThrowType.Far);
                return gate.GetComponent<HalloweenGate>()!.Points;
            });
        Count(i, points);
    }

    private static Transform GateOfEnemy() =>
        Scenes.FindAll<HalloweenGate>().First(gate => gate.Team != PhotonNetwork.player.GetTeam() && gate.Points == 2).Transform;

    public void GoAboveHill(int i) =>
        _stage.Hover(i, _stage[i].Do(() => SceneObject.FindByTag("CaptureZone")!.Transform.Position) + Vector3.UnitY);

    public void GoAboveHat(int i) => _stage.Hover(i, _stage[i].Do(() => SantaClauseManager.Instance.HatPosition));

    /// <summary>Takes the hat, if need be from the player who wears it.</summary>
    public void TakeHat(int i)
    {
        foreach (var santa in _stage.Everybody.Where(other => other != i && IsSanta(other)))
            Kill(Rivals.Contains(santa) ? Friend : Rivals[0], santa);
        _stage.Run(1);
        GoAboveHat(i);
        Land(i);
        _stage.Until(() => IsSanta(i), "the hat is taken", 5);
    }

    private bool IsSanta(int i) => _stage[i].Do(() => SantaClauseManager.Instance.IsSanta(PhotonNetwork.player));

    public void Land(int i) => _stage.Land(i);
}
