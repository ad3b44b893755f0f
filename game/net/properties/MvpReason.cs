namespace Korvanth.Vashmere.Match;

/// <summary>What the best player of a round is honoured for.</summary>
public enum MvpReason : byte
{
    None,
    PlantingBomb,
    DefusingBomb,
    MostEliminations,
}
