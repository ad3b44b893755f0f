namespace Korvanth.Vashmere.Match.ArmsRace;

public sealed class ArmsRaceSoundEvents
{
    [Field]
    private string _killSound = "";

    [Field]
    private string _levelUpSound = "";

    public string KillSound => _killSound;
    public string LevelUpSound => _levelUpSound;
}
