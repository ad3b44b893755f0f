using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Something that a mode puts on the radar.</summary>
public interface IRadarMarker
{
    bool ShouldShow(PlayerController localPlayer);
    RadarMarkerData GetData(PlayerController localPlayer);
}

/// <param name="Alpha">From 0 to 1.</param>
/// <param name="Position">In the world.</param>
public sealed record RadarMarkerData(Sprite Sprite, Color Color, float Alpha, Vector3 Position);

/// <summary>Always there, and always the same.</summary>
public sealed class StaticRadarMarker(RadarMarkerData data) : IRadarMarker
{
    public bool ShouldShow(PlayerController localPlayer) => true;

    public RadarMarkerData GetData(PlayerController localPlayer) => data;
}

/// <summary>A sign as the content describes it.</summary>
public sealed class SpriteColorPair
{
    [Field]
    private Sprite _sprite = null!;

    [Field]
    private Color _color = Color.White;

    public Sprite Sprite => _sprite;
    public Color Color => _color;
}
