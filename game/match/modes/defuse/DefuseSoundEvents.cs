namespace Korvanth.Vashmere.Match.Defuse;

public sealed class DefuseSoundEvents
{
    [Field]
    private string _ctWin = "";

    [Field]
    private string _trWin = "";

    [Field]
    private string _bombHasBeenPlanted = "";

    /// <summary>A round goes on until everybody has heard it.</summary>
    [Field]
    private string _bombHasBeenDefused = "";

    [Field]
    private string _plantingTheBomb = "";

    [Field]
    private string _defusingTheBomb = "";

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
