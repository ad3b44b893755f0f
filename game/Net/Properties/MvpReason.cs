namespace Korvanth.Vashmere.Match;

/// <summary>Why a player is the MVP of a round.</summary>
public enum MvpReason : byte
{
    None,
    PlantingBomb,
    DefusingBomb,
    MostEliminations,
}
