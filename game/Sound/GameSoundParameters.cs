namespace Korvanth.Vashmere.Game.Sound;

/// <summary>The paths of sounds that all modes share, with the banks in which they are.</summary>
public sealed class GameSoundParameters : DataAsset
{
    [Field]
    private List<string> _gameBanks = [];

    [Field]
    private string _clockTick = "";

    [Field]
    private string _warmupClockTick = "";

    [Field]
    private string _warmupClockTickFinish = "";

    [Field]
    private string _rewardItem = "";

    public IReadOnlyList<string> GameBanks => _gameBanks;
    public string ClockTick => _clockTick;
    public string WarmupClockTick => _warmupClockTick;
    public string WarmupClockTickFinish => _warmupClockTickFinish;
    public string RewardItem => _rewardItem;
}
