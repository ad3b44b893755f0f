using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>Lets a game mode show some players differently, such as the one with the bomb.</summary>
public interface IRadarPlayerDrawer
{
    bool HasSprite(PlayerController player);
    Sprite GetSprite(PlayerController player);
    bool HasColor(PlayerController player);
    Color GetColor(PlayerController player);
}
