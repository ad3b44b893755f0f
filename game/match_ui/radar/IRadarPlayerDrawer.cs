using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Lets a mode draw some players in another way, such as the one with the bomb.</summary>
public interface IRadarPlayerDrawer
{
    bool HasSprite(PlayerController player);
    Sprite GetSprite(PlayerController player);
    bool HasColor(PlayerController player);
    Color GetColor(PlayerController player);
}
