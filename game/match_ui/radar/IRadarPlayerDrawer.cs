using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Draws some players differently, such as the bomb's carrier.</summary>
public interface IRadarPlayerDrawer
{
    bool HasSprite(PlayerController player);
    Sprite GetSprite(PlayerController player);
    bool HasColor(PlayerController player);
    Color GetColor(PlayerController player);
}
