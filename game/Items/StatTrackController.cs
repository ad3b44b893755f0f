namespace Korvanth.Vashmere.Items;

/// <summary>A kill counter with six digits. One texture contains the pictures of all digits side by side.</summary>
public sealed class StatTrackController : Component
{
    public const int Numbers = 6;
    private const int Corners = 4;
    private const int ValueModulus = 1000000;

    [Field]
    private MeshRenderer _display = null!;

    private readonly Vector2[] _digitUvs = new Vector2[Numbers * Corners];
    private readonly Vector2[] _baseUvs = new Vector2[Corners];
    private Vector2 _glyphStep;
    private Mesh? _mesh;
    private int _shownValue;

    protected override void OnCreated() => Initialize();

    /// <summary>
    /// Reads the positions of the digits in the texture. The mesh first shows the digits 0 and 1; the distance between them is the same for
    /// all others.
    /// </summary>
    public void Initialize()
    {
        if (_mesh != null)
            return;
        var shared = _display.Mesh!;
        if (shared.Uvs.Length != _digitUvs.Length)
            throw new InvalidOperationException($"Expected {_digitUvs.Length} coordinates, actual is {shared.Uvs.Length}");
        shared.Uvs.CopyTo(_digitUvs, 0);
        Array.Copy(_digitUvs, _baseUvs, Corners);
        _glyphStep = _digitUvs[Corners] - _digitUvs[0];
        _display.Mesh = _mesh = new()
        {
            Vertices = shared.Vertices,
            Normals = shared.Normals,
            Triangles = shared.Triangles,
        };
        ShowNumber(0);
    }

    public void SetValue(int value)
    {
        Initialize();
        if (value == _shownValue)
            return;
        ShowNumber(value);
        _shownValue = value;
    }

    private void ShowNumber(int value)
    {
        value %= ValueModulus;
        for (var place = Numbers - 1; place >= 0; place--, value /= 10)
        for (var k = 0; k < Corners; k++)
            _digitUvs[place * Corners + k] = _baseUvs[k] + _glyphStep * (value % 10);
        _mesh!.Uvs = _digitUvs;
    }

    /// <summary>Attaches the counter to a weapon and shows it.</summary>
    public void Attach(Transform parent, TransformTR point)
    {
        Transform.SetParent(parent, keepWorld: false);
        Transform.SetLocal(point.pos, Maths.Euler(point.rot));
        SceneObject.SetActive(true);
        SetDisplayHidden(false);
    }

    /// <summary>Hides the counter and keeps it below another object.</summary>
    public void Detach(Transform parent)
    {
        Transform.SetParent(parent, keepWorld: false);
        SceneObject.SetActive(false);
    }

    /// <summary>Hides or shows only the digits.</summary>
    public void SetDisplayHidden(bool hidden) => _display.SceneObject.SetActive(!hidden);
}
