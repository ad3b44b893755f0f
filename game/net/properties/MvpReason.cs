namespace Korvanth.Vashmere.Match;

/// <summary>The reason why a player is the best of a round.</summary>
public enum MvpReason : byte
{
    None,
    PlantingBomb,
    DefusingBomb,
    MostEliminations,
}
