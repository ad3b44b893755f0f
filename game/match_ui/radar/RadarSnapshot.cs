using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Everything that the radar shows in one frame. It contains only what the player may know.</summary>
public sealed class RadarSnapshot
{
    /// <summary>Teammates who are alive.</summary>
    public List<PhotonPlayer> Teammates { get; } = [];

    /// <summary>Enemies who are seen by the player's team.</summary>
    public HashSet<PhotonPlayer> VisibleEnemies { get; } = [];

    /// <summary>Where players have died. Times are on the room's clock.</summary>
    public Dictionary<PhotonPlayer, RadarPlayerMark> DeadMarks { get; } = [];

    /// <summary>Where enemies were last seen. Times are on this client's clock.</summary>
    public Dictionary<PhotonPlayer, RadarPlayerMark> LastSeenMarks { get; } = [];
    public List<RadarWeaponMark> Weapons { get; } = [];
    public List<RadarObjectMark> Objects { get; } = [];
}

public readonly record struct RadarPlayerMark(Team Team, double Time, Vector3 Position);

/// <param name="Spotted">A teammate sees it now.</param>
public readonly record struct RadarWeaponMark(WeaponId WeaponId, Vector3 Position, bool Spotted);

/// <inheritdoc cref="RadarWeaponMark"/>
public readonly record struct RadarObjectMark(string Name, Vector3 Position, bool Spotted);
