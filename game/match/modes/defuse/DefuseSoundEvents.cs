namespace Korvanth.Vashmere.Match.Defuse;

public sealed class DefuseSoundEvents
{
    /// <summary>The counter-terrorists have won the round.</summary>
    [Field]
    private string _ctWin = "";

    /// <summary>The terrorists have won the round.</summary>
    [Field]
    private string _trWin = "";

    /// <summary>The bomb has been planted.</summary>
    [Field]
    private string _bombHasBeenPlanted = "";

    /// <summary>The bomb was defused. The round lasts until this announcement is over.</summary>
    [Field]
    private string _bombHasBeenDefused = "";

    /// <summary>A team mate begins to plant the bomb.</summary>
    [Field]
    private string _plantingTheBomb = "";

    /// <summary>A team mate begins to defuse the bomb.</summary>
    [Field]
    private string _defusingTheBomb = "";

    /// <summary>The player has killed somebody.</summary>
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
