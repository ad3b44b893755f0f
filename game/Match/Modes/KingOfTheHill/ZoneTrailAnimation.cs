namespace Korvanth.Vashmere.Match.KingOfTheHill;

/// <summary>A light that runs around the hill and leaves a trail.</summary>
[Needs(typeof(Trail))]
public sealed class ZoneTrailAnimation : Component
{
    /// <summary>The number of sides per second. The length of a side does not matter.</summary>
    [Field]
    private float _trailSpeed = 1;

    /// <summary>The corners. The light does not run until they are set.</summary>
    public Vector3[] Corners { get; set; } = [];

    public void SetColor(Color color) => this.GetRequireComponent<Trail>().Colors = new((0, color), (1, color.WithAlpha(0)));

    protected override void OnEnabled() => StartRoutine(RunAlongCorners());

    protected override void OnDisabled() => StopAllRoutines();

    private IEnumerator RunAlongCorners()
    {
        while (Corners.Length == 0)
            yield return null;
        for (var index = 0; ; index = (index + 1) % Corners.Length)
        {
            var (start, end) = (Corners[index], Corners[(index + 1) % Corners.Length]);
            for (var progress = 0f; progress < 1; )
            {
                progress += Time.Delta * _trailSpeed;
                Transform.Position = Vector3.Lerp(start, end, Math.Min(progress, 1));
                yield return null;
            }
        }
    }
}
