using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.CaptureTheFlag;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Match.KingOfTheHill;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// Says where the match needs a practice player: at a bomb, on a hill, with a flag. Nobody talks to the others of his side; they agree
/// because all draw the same from what everybody knows.
/// </summary>
internal sealed class PracticeAims(LevelWays ways, Guide guide)
{
    /// <summary>Seconds after which one who waits looks for another place.</summary>
    private const float Patience = 20;

    /// <summary>Seconds that it takes to get away from a bomb.</summary>
    private const float SecondsToFlee = 7;

    private static readonly Vector3 _aroundBomb = new(14, 4, 14);

    /// <summary>A bomb is planted from the hands, not from the feet: the margin keeps both inside.</summary>
    private static readonly Vector3 _siteMargin = new(1.5f, 0, 1.5f);

    private readonly ZoneController? _hill = Scenes.FindFirst<ZoneController>();

    /// <summary>One of each site in turn, so that the first two players already hold both.</summary>
    private readonly Post[] _posts =
    [
        .. guide.Posts.GroupBy(post => post.Site).SelectMany(site => site.Index()).OrderBy(post => post.Index).Select(post => post.Item),
    ];

    /// <summary>None when he may go wherever he likes.</summary>
    public PracticeAim? Find(PlayerController own)
    {
        if (_hill != null)
            return Within(_hill.Bounds);
        if (FlagManager.IsNetworkReady)
            return FindFlag(own.Team);
        if (!BombManager.IsNetworkReady)
            return null;
        var bomb = BombManager.Instance;
        if (bomb.IsPlanted())
            return FindPlantedBomb(bomb, own.Team);
        if (!bomb.IsBomberInitialized())
            return null;
        return own.Team == Team.Tr ? FindSite(bomb) : FindPost();
    }

    // ---- the bomb ----

    private PracticeAim? FindPlantedBomb(BombManager bomb, Team team)
    {
        var match = (DefuseController)GameController.Instance;
        var left = match.BombParameters.DetonationDuration - (PhotonNetwork.time - bomb.PlantTimestamp);
        if (left < SecondsToFlee && !bomb.IsLocalDefuser())
            return null;
        var place = bomb.GetBombPosition();
        var isFree = bomb.IsLocalDefuser() || !bomb.IsDefuserActive();
        return team == Team.Ct && isFree ? new PracticeAim(place, PracticeDeed.Defuse) : Within(new Box(place, _aroundBomb));
    }

    /// <summary>The whole side goes to one site, unless the bomb lies somewhere.</summary>
    private PracticeAim? FindSite(BombManager bomb)
    {
        if (WeaponDropManager.Instance.Drops.FirstOrDefault(drop => drop.WeaponId == WeaponId.Bomb) is { } lost)
            return new PracticeAim(lost.CachedTransform.Position);
        var site = bomb.BombSites[(int)PhotonNetwork.room!.GetRoundStartTime() % bomb.BombSites.Length].Bounds;
        var aim = Within(new Box(site.Center, site.Size - _siteMargin));
        return bomb.IsLocalBomber() ? aim with { Deed = PracticeDeed.Plant } : aim;
    }

    private PracticeAim? FindPost()
    {
        if (_posts.Length == 0)
            return null;
        var own = PhotonNetwork.player;
        var rank = PhotonNetwork.playerList.Count(player => player.GetTeam() == own.GetTeam() && player.actorID < own.actorID);
        var post = _posts[(rank + PhotonNetwork.room!.GetRound()) % _posts.Length];
        return new PracticeAim(post.At, Yaw: post.Yaw, Sweep: 25);
    }

    // ---- flags ----

    private static PracticeAim? FindFlag(Team own)
    {
        var (flags, enemy) = (FlagManager.Instance, own.GetOpposite());
        if (flags.LocalCarrier != null && flags.IsCarryingEnemyFlag(flags.LocalCarrier))
            return new PracticeAim(flags.GetBase(own));
        if (flags.GetFlagState(own).Status == FlagStatus.Dropped)
            return new PracticeAim(flags.GetFlagPosition(own));
        return flags.GetFlagState(enemy).CanBePickedUp() ? new PracticeAim(flags.GetFlagPosition(enemy)) : null;
    }

    // ---- areas ----

    /// <summary>Each has a place of his own there, and now and then another.</summary>
    private PracticeAim Within(Box area)
    {
        var places = ways.PlacesIn(area);
        if (places.Length == 0)
            return new PracticeAim(area.Center);
        return new PracticeAim(places[(PhotonNetwork.player.actorID + (int)(Time.Now / Patience)) % places.Length]);
    }
}
