namespace Korvanth.Vashmere.Match.Defuse;

public sealed class DefuseSoundEvents
{
    /// <summary>The announcement that the guards have won the round.</summary>
    [Field]
    private string _ctWin = "";

    /// <summary>The announcement that the raiders have won the round.</summary>
    [Field]
    private string _trWin = "";

    /// <summary>The announcement that the bomb has been planted.</summary>
    [Field]
    private string _bombHasBeenPlanted = "";

    /// <summary>The announcement that the bomb has been defused. The round ends after it.</summary>
    [Field]
    private string _bombHasBeenDefused = "";

    /// <summary>The radio message of a teammate who starts to plant the bomb.</summary>
    [Field]
    private string _plantingTheBomb = "";

    /// <summary>The radio message of a teammate who starts to defuse the bomb.</summary>
    [Field]
    private string _defusingTheBomb = "";

    /// <summary>The sound when the player has killed somebody.</summary>
    [Field]
    private string _killSound = "";

    public string CtWin => _ctWin;
    public string TrWin => _trWin;
    public string BombHasBeenPlanted => _bombHasBeenPlanted;
    public string BombHasBeenDefused => _bombHasBeenDefused;
    public string PlantingTheBomb => _plantingTheBomb;
    public string DefusingTheBomb => _defusingTheBomb;
    public string KillSound => _killSound;

    public IEnumerable<string> All =>
        [_ctWin, _trWin, _bombHasBeenPlanted, _bombHasBeenDefused, _plantingTheBomb, _defusingTheBomb, _killSound];
}
