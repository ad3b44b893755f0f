/*
 * Keeps a polyline for each reported cast and projects both ends onto the screen again every late
 * frame, so the lines stay on their rays while the camera moves. Create builds the canvas object
 * that holds the component, Add stores a cast with its line, and OnLateFrame fills in the points.
 */
namespace Korvanth.Vashmere.Tools;

/// <param name="Result">Whether the ray hit something.</param>
public readonly record struct CastResult(Vector3 Start, Vector3 End, bool Result);

/// <summary>Draws rays in the level: red if they hit something, otherwise green.</summary>
public sealed class CastDebugger : Component
{
    /// <summary>
    /// Pairs each cast with the line that draws it. Entries are only added, so the work per frame
    /// grows with the number of casts.
    /// </summary>
    private readonly List<(CastResult Cast, Polyline Line)> _debug = [];

    public static CastDebugger Create() => new SceneObject("virtual_space", typeof(Canvas)).AddComponent<CastDebugger>();

    public void Add(CastResult result)
    {
        var line = new SceneObject("Ray", typeof(Polyline)).GetComponent<Polyline>()!;
        // The line takes its place relative to the canvas instead of keeping its world position.
        line.Transform.SetParent(Transform, keepWorld: false);
        line.Color = result.Result ? new(1, 0, 0) : new(0, 1, 0);
        _debug.Add((result, line));
    }

    protected override void OnLateFrame()
    {
        if (Camera.Main.IfAlive() is not { } camera)
            return;
        foreach (var (cast, line) in _debug)
        {
            // Cleared before the depth test, so a ray that moves behind the camera disappears
            // instead of keeping its last points.
            line.Points.Clear();
            var (start, end) = (camera.WorldToScreen(cast.Start), camera.WorldToScreen(cast.End));
            // A point behind the camera cannot be drawn.
            if (start.Z <= 0 || end.Z <= 0)
                continue;
            foreach (var point in (Vector3[])[start, end])
            {
                var place = line.Transform.InverseTransformPoint(new(point.X, point.Y, 0));
                // Moves the origin to the rectangle's Left and Top. With Left -50 and Top -50, the
                // local point (10, 20) becomes (60, 70).
                line.Points.Add(new Vector2(place.X, place.Y) - new Vector2(line.CanvasRect.Rect.Left, line.CanvasRect.Rect.Top));
            }
        }
    }
}
