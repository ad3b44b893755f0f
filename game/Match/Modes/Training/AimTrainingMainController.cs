/*
 * Connects the shooting panel to the drills of the aim range. OnStarted finds the spawner, the
 * panel and the drills in the scene, then gives the panel buttons whose callbacks lead back to
 * SelectMode and SelectDifficulty. One drill is current at a time, and changing the drill, its
 * difficulty or the armour ends its run through StopMode. A started drill runs by itself and
 * reports its end to the panel through the callback from StartMode. ModeStateChangedEvent stays
 * silent when a drill ends by itself.
 */
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>
/// Manages the aim range: its drills, the spawner of the dummies, and the panel on which the player chooses by shooting.
/// It starts and stops the drills.
/// </summary>
public sealed class AimTrainingMainController : Component
{
    [Field]
    private AimModeInfoView modeRunningInfoTextView = null!;

    [Field]
    private DummyController _dummyController = null!;

    [Field]
    private DummyCharacters _dummyCharacters = new();

    [Field]
    private BipedMap _dummyBipedMap = null!;

    /// <summary>The number of dummies of each skin that are created in advance.</summary>
    [Field]
    private int _poolSize = 4;

    private AimTrainingModeController[] _modes = [];
    private AimTrainingModeController? _currentMode;
    private AimTrainingInteractableScreen _screen = null!;
    /// <summary>
    /// Kept here so that the choice carries over from drill to drill. It must be a valid index into
    /// the current drill's difficulties, because the events look the difficulty up with it.
    /// </summary>
    private int _difficultyIndex;

    /// <summary>Raised when a drill was started or cancelled.</summary>
    public GameEvent<ModeStateInfo> ModeStateChangedEvent { get; } = new();

    /// <summary>Raised when the player has killed a dummy.</summary>
    public GameEvent<DummyKilledInfo> DummyKilledEvent { get; } = new();

    public DummySpawnManager SpawnManager { get; private set; } = null!;
    public AimModeInfoView InfoView => modeRunningInfoTextView;

    /// <summary>Whether the dummies of the next run wear armour.</summary>
    public bool IsArmorEnabled { get; private set; }

    protected override void OnStarted()
    {
        SpawnManager = Scenes.FindFirst<DummySpawnManager>()!;
        SpawnManager.DummyKilled += OnDummyKilled;
        SpawnManager.InitPool(_dummyController, _dummyCharacters, _dummyBipedMap, _poolSize);
        _screen = Scenes.FindFirst<AimTrainingInteractableScreen>()!;
        _modes = [.. Scenes.FindAll<AimTrainingModeController>().OrderBy(mode => mode.Transform.SiblingIndex)];
        foreach (var mode in _modes)
        {
            mode.Init(this);
            _screen.AddModeButton(new ScreenButtonInfo(mode.DisplayName, () => mode.IsSelected, () => SelectMode(mode)));
        }
        // The drills need Init first, since it gives them the range. No drill is current yet, so
        // StopMode does nothing here.
        SelectMode(_modes[0]);
        _screen.Init(this);
    }

    protected override void OnDestroyed()
    {
        // Null if the component is destroyed before OnStarted has run.
        if (SpawnManager != null)
            SpawnManager.DummyKilled -= OnDummyKilled;
    }

    public void SelectMode(AimTrainingModeController mode)
    {
        if (mode.IsSelected)
            return;
        if (_currentMode != null)
            _currentMode.IsSelected = false;
        // StopMode acts on _currentMode, so it must come before the assignment. Otherwise the old
        // drill would keep running and its cancellation would go unreported.
        StopMode();
        _currentMode = mode;
        mode.IsSelected = true;
        mode.SelectDifficulty(_difficultyIndex);
        // Reads back the limited index. With index 2 and a drill of two difficulties, the drill
        // takes 1, and 1 is also what the next drill receives.
        _difficultyIndex = mode.DifficultyIndex;
        InfoView.ShowTimerText(mode.DisplayName);
        _screen.RefreshModes();
        _screen.SetDifficultyButtons([
            .. mode.Difficulties.Select(
                (difficulty, i) =>
                    new ScreenButtonInfo(GetDifficultyName(difficulty.type), () => mode.DifficultyIndex == i, () => SelectDifficulty(i))
            ),
        ]);
    }

    public void SelectDifficulty(int index)
    {
        if (_currentMode!.DifficultyIndex == index)
            return;
        // The current run has the old difficulty.
        StopMode();
        _currentMode.SelectDifficulty(index);
        _difficultyIndex = index;
        _screen.RefreshDifficulties();
    }

    public void SetArmor(bool isEnabled)
    {
        IsArmorEnabled = isEnabled;
        _screen.AdvanceArmorSwitch();
        // A run receives the armour setting only when its dummies are started, so a running drill
        // cannot take over the new value.
        StopMode();
    }

    /// <summary>
    /// Except for Normal, the name of the enum member completes the text key, so renaming a member
    /// also changes the key.
    /// </summary>
    private static string GetDifficultyName(TrainingDifficulty difficulty) =>
        Texts.Get(difficulty == TrainingDifficulty.Normal ? "Training/Medium" : $"Training/{difficulty}");

    public void StartMode()
    {
        StopMode();
        _currentMode!.StartRun(_ => _screen.OnModeStopped());
        _screen.AdvanceModeSwitch();
        RaiseModeState(isStarted: true);
    }

    public void StopMode()
    {
        // A drill that ended by itself has already cleared HasRun, so it is not reported as
        // cancelled afterwards.
        if (_currentMode is not { HasRun: true })
            return;
        _currentMode.Interrupt();
        RaiseModeState(isStarted: false);
    }

    private void RaiseModeState(bool isStarted) =>
        ModeStateChangedEvent.Raise(new ModeStateInfo(_currentMode!.type, _currentMode.Difficulties[_difficultyIndex].type, isStarted));

    /// <summary>
    /// The armour comes from the kill itself, because IsArmorEnabled describes the next run.
    /// </summary>
    private void OnDummyKilled(DummyKillEvent kill) =>
        DummyKilledEvent.Raise(
            new DummyKilledInfo(
                _currentMode!.type,
                _currentMode.Difficulties[_difficultyIndex].type,
                kill.HitData.weaponId,
                kill.IsHeadShot,
                kill.ArmorEnabled
            )
        );
}

/// <summary>A drill was started or cancelled.</summary>
public sealed record ModeStateInfo(TrainingScenario Scenario, TrainingDifficulty Difficulty, bool IsStarted);

/// <summary>A killed dummy, and the drill in which it was killed.</summary>
public sealed record DummyKilledInfo(
    TrainingScenario Scenario,
    TrainingDifficulty Difficulty,
    WeaponId WeaponId,
    bool IsHeadShot,
    bool IsArmorEnabled
);
