namespace Korvanth.Vashmere.Level;

/// <summary>A level seen from above, and which square of the world the picture shows.</summary>
public sealed class LevelSchema
{
    [Field]
    private string _texture = "";

    [Field]
    private Vector3 _cameraPosition;

    [Field]
    private float _cameraSize;

    /// <summary>Drawn when it is first asked for, because menus load all levels at once and show no maps.</summary>
    public Texture? Texture => _texture.Length > 0 ? Assets.Load<Texture>(_texture) : null;

    /// <summary>What lies in the middle of the picture.</summary>
    public Vector3 CameraPosition => _cameraPosition;

    /// <summary>Half the side of the square, in metres.</summary>
    public float CameraSize => _cameraSize;
}
