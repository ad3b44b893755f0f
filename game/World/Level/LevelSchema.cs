namespace Korvanth.Vashmere.Level;

/// <summary>A level's map: a picture from above, and the area of the level that it shows.</summary>
public sealed class LevelSchema
{
    [Field]
    private string _texture = "";

    [Field]
    private Vector3 _cameraPosition;

    [Field]
    private float _cameraSize;

    /// <summary>Loaded on first use, because menus load all levels but show no maps.</summary>
    public Texture? Texture => _texture.Length > 0 ? Assets.Load<Texture>(_texture) : null;

    /// <summary>The position in the level at the centre of the picture.</summary>
    public Vector3 CameraPosition => _cameraPosition;

    /// <summary>Half the width of the square area, in metres.</summary>
    public float CameraSize => _cameraSize;
}
