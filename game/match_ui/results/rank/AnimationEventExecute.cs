namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>What a widget wants to do in the moment when its turn comes.</summary>
public sealed class AnimationEventExecute : Component
{
    public Action? ExecuteAction { get; set; }
}
