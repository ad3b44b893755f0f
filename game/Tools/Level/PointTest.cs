namespace Korvanth.Vashmere.Tools;

/// <summary>Logs whether its position is inside the level's geometry, and each change of that.</summary>
public sealed class PointTest : Component
{
    /// <summary>In metres.</summary>
    private const float Radius = 0.1f;

    private static readonly Log _log = Log.GetLogger(nameof(PointTest));

    private bool? _isInside;

    protected override void OnFrame()
    {
        var isInside = Physics.OverlapSphere(Transform.Position, Radius, Layers.DefaultLayerMask).Length > 0;
        if (isInside == _isInside)
            return;
        _isInside = isInside;
        _log.Info($"{Name} is {(isInside ? "" : "not ")}inside a wall");
    }
}
