namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Runs an action when its widget's animation starts.</summary>
public sealed class AnimationEventExecute : Component
{
    public Action? ExecuteAction { get; set; }
}
