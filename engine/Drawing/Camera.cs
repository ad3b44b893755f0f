using Korvanth.Engine.Drawing;

namespace Korvanth.Engine;

/// <summary>
/// A camera. Active cameras are drawn in the order of their <see cref="Depth"/>, each with the layers of its <see cref="Mask"/>.
/// </summary>
public sealed class Camera : Component
{
    internal readonly List<(Renderer Renderer, Material Material)> Extras = [];

    /// <summary>The active camera with the tag "MainCamera".</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in DrawnWorld.Current.Cameras)
                if (camera.SceneObject.Tag == "MainCamera")
                    return camera;
            return null;
        }
    }

    /// <summary>Raised before each rendering, including <see cref="Render"/>.</summary>
    public event Action? BeforeRender;

    /// <summary>The vertical angle in degrees.</summary>
    [Field]
    public float FieldOfView { get; set; } = 60;

    [Field]
    public float Near { get; set; } = 0.08f;

    [Field]
    public float Far { get; set; } = 900;

    /// <summary>Width divided by height. By default that of its target.</summary>
    public float Aspect
    {
        get =>
            field > 0 ? field
            : Target != null ? Target.Width / (float)Target.Height
            : Screen.Width / (float)Screen.Height;
        set;
    }

    /// <summary>The visible layers.</summary>
    [Field]
    public int Mask { get; set; } = -1;

    [Field]
    public int Depth { get; set; }

    [Field]
    public ClearMode Clear { get; set; }

    /// <summary>Blurs the picture after this camera. Later cameras remain sharp.</summary>
    [Field]
    public bool IsOutOfFocus { get; set; }

    [Field]
    public Color Background { get; set; } = Color.Black;

    /// <summary>Null for the screen.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>What it sees stands in a room of its own: no shadow and no light of the level reach it, only the sun.</summary>
    [Field]
    public bool IsApart { get; set; }

    /// <summary>Draws over the canvases up to this order and below the higher ones.</summary>
    [Field]
    public int? AfterCanvases { get; set; }

    /// <summary>From world space to camera space: x right, y up, z forward.</summary>
    internal Matrix4x4 View
    {
        get
        {
            var place = Matrix4x4.CreateFromQuaternion(Transform.Rotation);
            place.Translation = Transform.Position;
            Matrix4x4.Invert(place, out var view);
            return view;
        }
    }

    /// <summary>Depth values are between -1 and 1.</summary>
    internal Matrix4x4 Projection => Lens.Perspective(FieldOfView, Aspect, Near, Far);

    /// <summary>
    /// From 0, 0 in the lower left corner to 1, 1. Z is the distance from the camera. Points behind the camera are mirrored and have a
    /// negative z.
    /// </summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var eye = Vector3.Transform(point, View);
        var depth = MathF.Abs(eye.Z) < 1e-6f ? 1e-6f : eye.Z;
        var high = MathF.Tan(FieldOfView * Maths.DegToRad / 2);
        return new(eye.X / (depth * high * Aspect) / 2 + 0.5f, eye.Y / (depth * high) / 2 + 0.5f, eye.Z);
    }

    /// <param name="point">Z is the distance from the camera.</param>
    public Vector3 ViewportToWorld(Vector3 point)
    {
        var high = MathF.Tan(FieldOfView * Maths.DegToRad / 2) * point.Z;
        var eye = new Vector3((point.X - 0.5f) * 2 * high * Aspect, (point.Y - 0.5f) * 2 * high, point.Z);
        return Transform.Position + Vector3.Transform(eye, Transform.Rotation);
    }

    /// <summary>In virtual pixels from the lower left corner.</summary>
    public Vector3 WorldToScreen(Vector3 point) => WorldToViewport(point) * new Vector3(Screen.Width, Screen.Height, 1);

    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(point / new Vector3(Screen.Width, Screen.Height, 1));

    /// <summary>The ray begins at the near plane.</summary>
    public (Vector3 From, Vector3 Direction) ViewportToRay(Vector2 point)
    {
        var from = ViewportToWorld(new(point, Near));
        return (from, Maths.Normalize(from - Transform.Position));
    }

    /// <summary>The six planes of the view frustum. Their normals point inwards.</summary>
    public Plane[] Planes
    {
        get
        {
            var planes = new Plane[6];
            Lens.Planes(View * Projection, planes);
            return planes;
        }
    }

    /// <summary>
    /// Draws a renderer a second time with another material, before transparent objects. Only affects the next rendering, so call it in
    /// <see cref="BeforeRender"/>.
    /// </summary>
    public void DrawExtra(Renderer renderer, Material material) => Extras.Add((renderer, material));

    /// <summary>Renders the camera now.</summary>
    public void Render() => DrawnWorld.Current.Draw(this);

    internal void RaiseBeforeRender()
    {
        Extras.Clear();
        BeforeRender?.Invoke();
    }

    internal override void Attach() => DrawnWorld.Current.Add(this);

    internal override void Detach() => DrawnWorld.Current.Remove(this);
}
