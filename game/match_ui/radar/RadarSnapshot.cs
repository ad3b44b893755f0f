using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>What the radar shows in one frame, and nothing that the player may not know.</summary>
public sealed class RadarSnapshot
{
    /// <summary>Living ones.</summary>
    public List<PhotonPlayer> Teammates { get; } = [];

    /// <summary>Whom somebody of the own team sees.</summary>
    public HashSet<PhotonPlayer> VisibleEnemies { get; } = [];

    /// <summary>Where players died; by the room's clock.</summary>
    public Dictionary<PhotonPlayer, RadarPlayerMark> DeadMarks { get; } = [];

    /// <summary>Where enemies were last seen; by the game's clock.</summary>
    public Dictionary<PhotonPlayer, RadarPlayerMark> LastSeenMarks { get; } = [];
    public List<RadarWeaponMark> Weapons { get; } = [];
    public List<RadarObjectMark> Objects { get; } = [];
}

public readonly record struct RadarPlayerMark(Team Team, double Time, Vector3 Position);

/// <param name="Spotted">Somebody of the own team sees it.</param>
public readonly record struct RadarWeaponMark(WeaponId WeaponId, Vector3 Position, bool Spotted);

/// <inheritdoc cref="RadarWeaponMark"/>
public readonly record struct RadarObjectMark(string Name, Vector3 Position, bool Spotted);
