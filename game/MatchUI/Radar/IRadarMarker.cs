using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>An additional icon that a game mode shows on the radar.</summary>
public interface IRadarMarker
{
    bool ShouldShow(PlayerController localPlayer);
    RadarMarkerData GetData(PlayerController localPlayer);
}

/// <param name="Alpha">From 0 to 1.</param>
/// <param name="Position">The position in the world.</param>
public sealed record RadarMarkerData(Sprite Sprite, Color Color, float Alpha, Vector3 Position);

/// <summary>A marker that never changes.</summary>
public sealed class StaticRadarMarker(RadarMarkerData data) : IRadarMarker
{
    public bool ShouldShow(PlayerController localPlayer) => true;

    public RadarMarkerData GetData(PlayerController localPlayer) => data;
}

/// <summary>A picture and its colour.</summary>
public sealed class SpriteColorPair
{
    [Field]
    private Sprite _sprite = null!;

    [Field]
    private Color _color = Color.White;

    public Sprite Sprite => _sprite;
    public Color Color => _color;
}
