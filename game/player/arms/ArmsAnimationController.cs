namespace Korvanth.Vashmere.Player;

/// <summary>Makes a player's own arms feel that he moves.</summary>
public sealed class ArmsAnimationController : Controller
{
    /// <summary>How far the arms are away from rest.</summary>
    public TransformTR ArmsOffset { get; } = new();
}
