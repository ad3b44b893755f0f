using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match.WinterHat;

/// <summary>The health of the player who wears the hat. Everybody else sees it.</summary>
public sealed class SantaClausDamageView : GameHudView
{
    [Field]
    private Image _progressBar = null!;

    /// <param name="health">From 0 to 1.</param>
    public void SetHealth(float health) => _progressBar.Fill = Math.Clamp(health, 0, 1);
}
