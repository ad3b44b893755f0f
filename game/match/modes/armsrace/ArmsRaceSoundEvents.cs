namespace Korvanth.Vashmere.Match.ArmsRace;

public sealed class ArmsRaceSoundEvents
{
    /// <summary>The player has killed somebody.</summary>
    [Field]
    private string _killSound = "";

    /// <summary>The player has won the next weapon.</summary>
    [Field]
    private string _levelUpSound = "";

    public string KillSound => _killSound;
    public string LevelUpSound => _levelUpSound;
}
