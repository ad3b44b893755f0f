namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Runs an action when the animation of its widget starts.</summary>
public sealed class AnimationEventExecute : Component
{
    public Action? ExecuteAction { get; set; }
}
