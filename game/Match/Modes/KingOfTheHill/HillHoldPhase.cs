using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match.KingOfTheHill;

/// <summary>The last point: the owners of the hill must hold it for a few more seconds without an enemy in it.</summary>
/// <param name="seconds">A whole number. The room's properties contain the remaining seconds.</param>
public sealed class HillHoldPhase(double seconds) : GameStateHandler
{
    private KingOfTheHillController _match = null!;
    private TeamGameStatsView _stats = null!;
    private Team _holder;

    /// <summary>The published seconds, and how long they have been.</summary>
    private double _left;
    private float _passed;

    public override byte Id => MatchStates.RoundPlaying;

    public override void Bind(GameController match) =>
        (_match, _stats) = ((KingOfTheHillController)match, match.GameHud.GetView<TeamGameStatsView>());

    public override Hashtable Init()
    {
        var published = new Hashtable();
        published.SetTime(seconds);
        return published;
    }

    protected override void OnEnter()
    {
        _passed = 0;
        _holder = _match.GetDominantTeam();
        _stats.ShowRoundTime(true);
        _stats.SetCaption(Texts.Get("KingOfTheHill/LastPoint"));
        ShowTime();
        ShowTask();
    }

    private void ShowTask()
    {
        var task = _match.GetLocalTeam() == _holder ? "KingOfTheHill/HoldTask" : "KingOfTheHill/StopTask";
        _match.GameHud.GetView<MatchStateView>().ShowTask(Texts.Get("KingOfTheHill/LastPointTitle"), Texts.Get(task));
    }

    public override void Update()
    {
        _match.Tick();
        CountDown();
        ShowTime();
    }

    /// <summary>The master client publishes every second. The others count, too, because they may have to replace it.</summary>
    private void CountDown()
    {
        var room = PhotonNetwork.room!;
        if (_left != room.GetTime())
            (_left, _passed) = (room.GetTime(), 0);
        if (_match.GetCountInZone(_holder.GetOpposite()) == 0 && KingOfTheHillController.IsInTouch)
            _passed += Time.Delta;
        if (_passed < 1 || !PhotonNetwork.isMasterClient)
            return;
        var published = new Hashtable();
        published.SetTime(Math.Max(0, _left - Math.Floor(_passed)));
        room.SetCustomProperties(published);
    }

    private void ShowTime() => _stats.SetTimeValue(PhotonNetwork.room!.GetTime());

    /// <summary>Whether the hill was held to the end or lost.</summary>
    public override bool IsFinished()
    {
        if (PhotonNetwork.room!.GetTime() > 0)
            return _match.GetDominantTeam() != _holder;
        PhotonNetwork.room!.AddTeamScore(_holder, 1);
        return true;
    }

    protected override void OnExit() => _stats.ShowRoundTime(false);
}
