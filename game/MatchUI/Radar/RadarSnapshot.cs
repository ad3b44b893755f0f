using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>The content of the radar in one frame. It contains nothing that the player must not know.</summary>
public sealed class RadarSnapshot
{
    /// <summary>The living teammates.</summary>
    public List<PhotonPlayer> Teammates { get; } = [];

    /// <summary>The enemies whom a player of the team sees.</summary>
    public HashSet<PhotonPlayer> VisibleEnemies { get; } = [];

    /// <summary>Where players died. The times are by the room's clock.</summary>
    public Dictionary<PhotonPlayer, RadarPlayerMark> DeadMarks { get; } = [];

    /// <summary>Where enemies were last seen. The times are by this client's clock.</summary>
    public Dictionary<PhotonPlayer, RadarPlayerMark> LastSeenMarks { get; } = [];
    public List<RadarWeaponMark> Weapons { get; } = [];
    public List<RadarObjectMark> Objects { get; } = [];
}

public readonly record struct RadarPlayerMark(Team Team, double Time, Vector3 Position);

/// <param name="Spotted">Whether a player of the team sees it.</param>
public readonly record struct RadarWeaponMark(WeaponId WeaponId, Vector3 Position, bool Spotted);

/// <inheritdoc cref="RadarWeaponMark"/>
public readonly record struct RadarObjectMark(string Name, Vector3 Position, bool Spotted);
