namespace Korvanth.Vashmere.Match.ArmsRace;

public sealed class ArmsRaceSoundEvents
{
    /// <summary>The sound when the player has killed somebody.</summary>
    [Field]
    private string _killSound = "";

    /// <summary>The sound when the player gets the next weapon.</summary>
    [Field]
    private string _levelUpSound = "";

    public string KillSound => _killSound;
    public string LevelUpSound => _levelUpSound;
}
