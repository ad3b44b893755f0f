namespace Korvanth.Vashmere.Level;

/// <summary>The map of a level, and the area that it shows.</summary>
public sealed class LevelSchema
{
    [Field]
    private string _texture = "";

    [Field]
    private Vector3 _cameraPosition;

    [Field]
    private float _cameraSize;

    /// <summary>Loaded on first use, because menus load all levels at once and show no maps.</summary>
    public Texture? Texture => _texture.Length > 0 ? Assets.Load<Texture>(_texture) : null;

    /// <summary>The centre of the map in world space.</summary>
    public Vector3 CameraPosition => _cameraPosition;

    /// <summary>Half the length of a side in metres.</summary>
    public float CameraSize => _cameraSize;
}
