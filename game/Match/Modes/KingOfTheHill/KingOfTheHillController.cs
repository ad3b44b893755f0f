using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match.KingOfTheHill;

/// <summary>
/// Two teams with knives fight for a hill. Holding it earns a point per second. For the last point there must be no enemy on the hill.
/// The master client counts the players on the hill and sends the result many times a second. While it is silent, each client counts alone.
/// </summary>
public sealed class KingOfTheHillController : RoundlessController
{
    /// <summary>The distance to the hill, in metres, at which its sign disappears.</summary>
    private const float SignHideDistance = 9;

    private const byte ProgressEventCode = 40;
    private const string HolderKey = "HillTeam";
    private const float QuietSeconds = 1;
    private const int TimeFontSize = 45;
    private const double LastPointSeconds = 5;

    /// <summary>The points that a team needs to win.</summary>
    [Field]
    private int _maxScore = 100;

    [Field]
    private float _scoresPerSecond = 1;

    /// <summary>The time in which one player takes a neutral hill, in seconds.</summary>
    [Field]
    private float _captureTime = 2;

    /// <summary>The points per second for each player who holds the hill unopposed.</summary>
    [Field]
    private float _playerScorePerSecond;

    /// <summary>The points for a kill.</summary>
    [Field]
    private int _playerScoreForKill;

    /// <summary>How long players are protected after a spawn, in seconds. Moving or firing ends the protection.</summary>
    [Field]
    private float _untouchableDuration;

    [Field]
    private Color _ctColor;

    [Field]
    private Color _trColor;

    /// <summary>The colour of the display while the hill is neutral.</summary>
    [Field]
    private Color _neutralColor;

    /// <summary>The colour of the sign that shows the way to the hill.</summary>
    [Field]
    private Color _signColor;

    /// <summary>The template of the light that runs around the hill.</summary>
    [Field]
    private ZoneTrailAnimation _trail = null!;

    /// <summary>The sounds of the hill.</summary>
    [Field]
    private KingOfTheHillSoundEvents _soundEvents = new();

    private HillContest _contest = null!;
    private ZoneController _zone = null!;
    private ContestSoundPlayer _contestSound = null!;
    private MatchProgressView _progressView = null!;
    private MatchInfoView _infoView = null!;
    private WaypointTrigger _sign = null!;

    /// <summary>When the match began, by the room's clock. Null if this client has not seen it.</summary>
    private double? _matchStartTime;

    /// <summary>When the master client last sent the progress, by the room's clock.</summary>
    private double _lastNews;

    /// <summary>The fraction of the player's next point.</summary>
    private float _localScoreCarry;

    public int MaxScore => _maxScore;

    /// <summary>The points per second for the team that holds the hill.</summary>
    public float ScoresPerSecond => _scoresPerSecond;

    public Team GetDominantTeam() => _zone.DominantTeam;

    /// <summary>The number of a team's players on the hill.</summary>
    public int GetCountInZone(Team team) => team == Team.Ct ? _contest.CtCount : _contest.TrCount;

    protected override StateRouter CreateStateRouter() =>
        base.CreateStateRouter().Route(Playing, RoundPlaying).Route(RoundPlaying, RouteAfterLastPoint);

    protected override void RegisterStates(GameStateMachine machine)
    {
        base.RegisterStates(machine);
        machine.Register(new HillHoldPhase(LastPointSeconds));
    }

    protected override IGameStateHandler CreatePlayState() => new KingOfTheHillMatchState();

    /// <summary>Ends the match if the last point was held. Otherwise it continues.</summary>
    private byte RouteAfterLastPoint()
    {
        var room = PhotonNetwork.room!;
        return Math.Max(room.GetTeamScore(Team.Ct), room.GetTeamScore(Team.Tr)) >= _maxScore ? Winners : Playing;
    }

    public override void OnGameInit()
    {
        base.OnGameInit();
        Display.ShowTeamScores();
    }

    protected override IEnumerator InitNetworkManagers()
    {
        yield return base.InitNetworkManagers();
        ReadHolder();
        PhotonNetwork.RegisterEvent(ProgressEventCode, OnProgressEvent);
    }

    public override void OnCustomRoomPropertiesChanged(Hashtable propertiesThatChanged)
    {
        if (propertiesThatChanged.ContainsKey(HolderKey))
            ReadHolder();
        base.OnCustomRoomPropertiesChanged(propertiesThatChanged);
    }

    /// <summary>The progress alone does not tell who held the hill before.</summary>
    private void ReadHolder()
    {
        if (PublishedHolder == _zone.DominantTeam)
            return;
        _zone.SetDominantTeam(PublishedHolder);
        _contest.Hold(PublishedHolder);
    }

    private static Team PublishedHolder =>
        PhotonNetwork.room!.CustomProperties.TryGetNonNullValue(HolderKey, out var holder) ? (Team)(byte)holder : Team.None;

    public override void OnGameStateChanged(IGameStateHandler state)
    {
        base.OnGameStateChanged(state);
        _lastNews = PhotonNetwork.time;
        if (state.Id is Playing or RoundPlaying)
            _matchStartTime ??= PhotonNetwork.time;
        if (state.Id < Winners)
            return;
        _progressView.Hide();
        _infoView.HideNow();
        _sign.Hide();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        PhotonNetwork.Unregister(ProgressEventCode, OnProgressEvent);
        _contestSound?.Stop();
    }

    protected override WeaponId[] GetWeaponIds() => WeaponResources.GetKnifeIds();

    protected override void InitManagers()
    {
        base.InitManagers();
        WeaponManager.Instance.infiniteReserveAmmo = true;
    }

    protected override void OnManagersInitialized()
    {
        base.OnManagersInitialized();
        _contestSound = new ContestSoundPlayer(_soundEvents);
        LoadSoundEvent(_soundEvents.KillSound);
    }

    protected override void InitZones()
    {
        // The last point must be held.
        TeamPoints.MostScore = _maxScore - 1;
        var hill = SceneObject.FindByTag(Tags.CaptureZone);
        if (hill == null)
            throw new InvalidOperationException("The level has no hill to hold.");
        _contest = new HillContest(_captureTime);
        _zone = hill.AddComponent<ZoneController>();
        _zone.Setup([new(Color.White, Team.None), new(_ctColor, Team.Ct), new(_trColor, Team.Tr)], _trail);
        _zone.OnZoneCaptured = OnZoneCaptured;
        _zone.OnZoneStateChanged = OnZoneStateChanged;
        _zone.SetActive(true);
    }

    protected override void InitHudViews()
    {
        base.InitHudViews();
        _progressView = GameHud.GetView<MatchProgressView>();
        _infoView = GameHud.GetView<MatchInfoView>();
        Display.TeamGameStatsView.Show();
        Display.TeamGameStatsView.ShowTeamCounts(true);
        Display.TeamGameStatsView.SetTimerBackgroundColor(_neutralColor);
        Display.TeamGameStatsView.SetTimeFontSize(TimeFontSize);
        Display.TeamGameStatsView.SetTeamCounts(0, 0);
        _progressView.SetProgress(0);
        _progressView.Show();
        _sign = WaypointTrigger.Create(_signColor, SignHideDistance);
        _sign.Text = Texts.Get("KingOfTheHill/Hill");
        _sign.SetPosition(_zone.Transform.Position);
    }

    protected override void OnTeamScoreChanged(Team team) => Display.ShowTeamScores();

    /// <summary>Shows the points needed to win in place of the clock.</summary>
    public void ShowGoal()
    {
        Display.TeamGameStatsView.ShowRoundTime(true);
        Display.TeamGameStatsView.SetTimeValue(_maxScore);
        Display.TeamGameStatsView.SetCaption(Texts.Get("KingOfTheHill/ToWin"));
    }

    /// <summary>Whether this client knows where the others are.</summary>
    public static bool IsInTouch => PhotonNetwork.time - PhotonNetwork.heardAt < QuietSeconds;

    /// <summary>Updates the contest once a frame.</summary>
    public void Tick()
    {
        if (PhotonNetwork.isMasterClient)
        {
            // All players have just spawned, so nobody can be on the hill yet.
            if (PhotonNetwork.time - (_matchStartTime ?? double.MaxValue) < QuietSeconds)
                return;
            AdvanceContest();
            SendHill();
        }
        else if (IsInTouch && PhotonNetwork.time - _lastNews > QuietSeconds)
            AdvanceContest();
        ScoreForStanding();
    }

    private void AdvanceContest()
    {
        CountPlayersInZone();
        _contest.Advance(Time.Delta);
        ShowHill();
    }

    private void SendHill()
    {
        if (_zone.DominantTeam != PublishedHolder)
            PhotonNetwork.room!.SetCustomProperties(new() { [HolderKey] = _zone.DominantTeam });
        object[] content = [_contest.Progress, _contest.CtCount, _contest.TrCount];
        PhotonNetwork.RaiseEvent(ProgressEventCode, content, reliable: false, new() { Receivers = ReceiverGroup.All });
    }

    private void CountPlayersInZone()
    {
        _contest.CtCount = _contest.TrCount = 0;
        foreach (var player in PlayerManager.Instance.Players)
            if (player.IsDead || !_zone.Bounds.Contains(player.Transform.Position))
                continue;
            else if (player.Team == Team.Ct)
                _contest.CtCount++;
            else
                _contest.TrCount++;
    }

    private void ScoreForStanding()
    {
        if (_contest.IsContested || PlayerController == null || !_zone.Bounds.Contains(PlayerController.Transform.Position))
            return;
        _localScoreCarry += _playerScorePerSecond * Time.Delta;
        if (_localScoreCarry < 1)
            return;
        GetLocalPlayer().AddScore(1);
        _localScoreCarry--;
    }

    private void OnProgressEvent(object? content, int senderId)
    {
        if (PhotonNetwork.isMasterClient || senderId != PhotonNetwork.masterClient?.actorID)
            return;
        _lastNews = PhotonNetwork.time;
        ReadHolder();
        var progress = (object[])content!;
        (_contest.Progress, _contest.CtCount, _contest.TrCount) = ((float)progress[0], (int)progress[1], (int)progress[2]);
        ShowHill();
    }

    private void ShowHill()
    {
        _zone.SetDominantTeam(_contest.GetDominantTeam(_zone.DominantTeam));
        _zone.SetState(_contest.GetState(_zone.State));
        _progressView.SetColor(_contest.Progress > 0 ? _ctColor : _trColor);
        _progressView.SetProgress(MathF.Abs(_contest.Fraction));
        Display.TeamGameStatsView.SetTeamCounts(_contest.TrCount, _contest.CtCount);
        _contestSound.Refresh(_contest.Fraction, _contest.CtCount, _contest.TrCount);
    }

    private void OnZoneCaptured(Team team) =>
        Display.TeamGameStatsView.SetTimerBackgroundColor(
            team switch
            {
                Team.Ct => _ctColor,
                Team.Tr => _trColor,
                _ => _neutralColor,
            }
        );

    private void OnZoneStateChanged(ZoneState state)
    {
        if (state is ZoneState.CapturingByCt or ZoneState.CapturingByTr)
            _infoView.Show(Texts.Get("KingOfTheHill/ZoneIsBeingCaptured"), state == ZoneState.CapturingByCt ? _ctColor : _trColor);
        else
            _infoView.HideNow();
    }

    protected override void ConfigureSpawner(PlayerSpawner spawner) =>
        (spawner.UntouchableSeconds, spawner.ActingEndsUntouchable) = (_untouchableDuration, true);

    public override bool IsWeaponDropSupported => false;

    protected override void OnLocalPlayerKilled(HitEvent hit)
    {
        base.OnLocalPlayerKilled(hit);
        if (_soundEvents.KillSound.Length > 0)
            PlaySoundEvent(_soundEvents.KillSound);
        GetLocalPlayer().AddScore(_playerScoreForKill);
    }
}
