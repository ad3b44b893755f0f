using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.WinterHat;

/// <summary>Shows the hat on the radar of all players while nobody wears it.</summary>
public sealed class SantaClausHatDrawer : IRadarObjectDrawer
{
    [Field]
    private Sprite _sprite = null!;

    public string ObjectName => SantaClauseManager.SantaClausHatName;

    public bool ShouldShow(PlayerController player, bool spotted) => true;

    public Sprite GetSprite(PlayerController player, bool spotted) => _sprite;

    public Color GetColor(PlayerController player, bool spotted) => Color.White;

    public float GetAlpha(PlayerController player, bool spotted) => 1;
}
