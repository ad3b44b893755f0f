/*
 * Runs a drill as a routine that counts down, starts the spawner and refreshes the panel each
 * frame until the goal is reached, the player dies or the main weapon changes. The base class owns
 * this sequence, while subclasses supply the goal, the progress and the result through IsRunning,
 * GetInfo and GetResultText. Init and SelectDifficulty must be called before StartRun. A run ends
 * either in the routine itself or through Interrupt, and both use Stop to halt the spawner and
 * invoke the callback.
 */
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>
/// A drill of the aim range: a countdown, then dummies until the goal is reached. It also ends when the player
/// changes the main weapon, since the difficulty depends on it.
/// </summary>
public abstract class AimTrainingModeController : Component
{
    private const int CountdownSeconds = 3;

    public TrainingScenario type;

    [Field]
    private ModeConfig _modeConfig = null!;

    /// <summary>The zone in which its dummies appear.</summary>
    [Field]
    private SpawnMoveZone _zone = null!;

    [Field]
    private string _timeTickSound = "";

    [Field]
    private string _modeStartStopSound = "";

    private AimTrainingMainController _range = null!;
    private Action<AimTrainingModeController>? _onFinished;
    private Routine? _routine;
    private WeaponId _startWeaponId;

    /// <summary>Whether the panel would start this drill.</summary>
    public bool IsSelected { get; set; }

    /// <summary>The difficulty, or -1 if none has been chosen yet.</summary>
    public int DifficultyIndex { get; private set; } = -1;

    public IReadOnlyList<DifficultyConfig> Difficulties => _modeConfig.DifficultyConfigs;

    /// <summary>Whether the drill is running, including the countdown.</summary>
    public bool HasRun => _routine != null;

    public virtual string DisplayName => Texts.Get(type == TrainingScenario.Aim ? "Training/StaticTargets" : "Training/MovingTargets");

    protected DummySpawnManager Spawner => _range.SpawnManager;
    /// <summary>
    /// Holds the settings of the latest run. The initial object lets Stop call GetInfo even if the
    /// first run is interrupted during its countdown.
    /// </summary>
    protected Difficulty Difficulty { get; private set; } = new();

    public void Init(AimTrainingMainController range) => _range = range;

    /// <summary>Selects a difficulty. If the drill has fewer of them, it takes the last one.</summary>
    public void SelectDifficulty(int index) => DifficultyIndex = Math.Min(index, Difficulties.Count - 1);

    public void StartRun(Action<AimTrainingModeController> onFinished)
    {
        _onFinished = onFinished;
        StopRoutine(_routine);
        _routine = StartRoutine(Run());
    }

    public void Interrupt()
    {
        Stop();
        _range.InfoView.ShowTimerText(Texts.Get("Training/Interrupted"));
    }

    private IEnumerator Run()
    {
        for (var seconds = CountdownSeconds; seconds > 0; seconds--)
        {
            _range.InfoView.ShowTimerText(seconds.ToString());
            PlayTick();
            yield return new WaitSeconds(1);
        }
        // If the player is dead when the countdown ends, no dummies are started and the run goes
        // straight to its end.
        if (PlayerManager.Instance.LocalPlayer.IfAlive() is { } player)
        {
            Difficulty = PickDifficulty(player);
            _startWeaponId = GetMainWeaponId(player);
            // Must follow the choice of Difficulty, from which a timed drill takes its length, and
            // precede the loop, which checks the end time set here.
            OnRunStarted();
            PlayStartStop();
            Spawner.Run(Difficulty, _zone, _range.IsArmorEnabled);
            while (IsRunning && HasSameWeapon)
            {
                _range.InfoView.ShowInfo(GetInfo());
                yield return null;
            }
        }
        // Read before Stop, so that the result does not depend on what halting the spawner does to
        // its counters.
        var result = GetResultText();
        // Cleared first so that Stop does not try to stop the routine that is calling it.
        _routine = null;
        Stop();
        _range.InfoView.ShowTimerText(result);
    }

    private void Stop()
    {
        StopRoutine(_routine);
        // Cleared before GetInfo and the callback, so that a timed drill plays no tick and the
        // callback already sees HasRun as false.
        _routine = null;
        Spawner.Stop();
        _range.InfoView.ShowInfo(GetInfo());
        _onFinished?.Invoke(this);
        PlayStartStop();
    }

    /// <summary>
    /// The weapon in hand decides: a sniper rifle gets sniperSettings, anything else
    /// defaultSettings. IsGun is tested first, so GetGunType is asked only about guns.
    /// </summary>
    private Difficulty PickDifficulty(PlayerController player) =>
        player.Weaponry.CurrentWeapon!.WeaponId is var id && id.IsGun() && id.GetGunType() == GunType.SniperRifles
            ? Difficulties[DifficultyIndex].sniperSettings
            : Difficulties[DifficultyIndex].defaultSettings;

    /// <summary>
    /// Also false when the player is dead, which ends the run.
    /// </summary>
    private bool HasSameWeapon => PlayerManager.Instance.LocalPlayer.IfAlive() is { } player && GetMainWeaponId(player) == _startWeaponId;

    /// <summary>
    /// Takes the first filled slot from 1 to 3, whichever weapon is in hand, so switching between
    /// carried weapons does not end a run. If slot 1 is empty and slot 2 filled, slot 2 counts, and
    /// filling slot 1 then ends the run.
    /// </summary>
    private static WeaponId GetMainWeaponId(PlayerController player)
    {
        for (byte slot = 1; slot <= 3; slot++)
            if (!player.Weaponry.IsSlotEmpty(slot))
                return player.Weaponry.GetWeapon(slot)!.WeaponId;
        return default;
    }

    protected void PlayTick() => PlaySound(_timeTickSound);

    private void PlayStartStop() => PlaySound(_modeStartStopSound);

    private void PlaySound(string path)
    {
        if (path.Length > 0)
            SoundManager.Instance.PlayOneShotAt(path, _range.InfoView.Transform.Position);
    }

    /// <summary>Whether the goal has not been reached yet.</summary>
    protected abstract bool IsRunning { get; }

    protected virtual void OnRunStarted() { }

    protected abstract ModeInfo GetInfo();

    protected abstract string GetResultText();
}

/// <summary>A drill with a fixed number of dummies that stand still.</summary>
public sealed class AimModeController : AimTrainingModeController
{
    /// <summary>
    /// The end depends on DestroyedCount, while the panel and the result show KillCount.
    /// </summary>
    protected override bool IsRunning => Spawner.DestroyedCount < Difficulty.targetsCount;

    /// <summary>
    /// Remaining means dummies yet to appear: with 20 targets and 5 spawned it shows 15/20, even if
    /// some of the 5 still stand.
    /// </summary>
    protected override ModeInfo GetInfo() =>
        new(
            Texts.Get("Training/Killed"),
            Spawner.KillCount.ToString(),
            Texts.Get("Training/Remaining"),
            $"{Math.Max(0, Difficulty.targetsCount - Spawner.SpawnedCount)}/{Difficulty.targetsCount}"
        );

    protected override string GetResultText() => $"{Spawner.KillCount}/{Difficulty.targetsCount}";
}

/// <summary>A drill against time with moving dummies.</summary>
public class DynamicModeController : AimTrainingModeController
{
    /// <summary>
    /// The clock drops fractions, so ending below one second stops the drill just as it would show
    /// 00:00. A modeTime of 60 gives about 59 seconds.
    /// </summary>
    private const float LeastRest = 1;
    private const float TicksFrom = 4;

    private float _endTime;
    private float _lastTick;

    private float Remaining => _endTime - Time.UnscaledNow;

    protected override bool IsRunning => Remaining >= LeastRest;

    protected override void OnRunStarted()
    {
        _endTime = Time.UnscaledNow + Difficulty.modeTime;
        // One above TicksFrom, so the first tick sounds as soon as 4 seconds are left. Later ones
        // need a full second since the last, for example at 3.99, 2.98 and 1.97.
        _lastTick = TicksFrom + 1;
    }

    protected override ModeInfo GetInfo()
    {
        var rest = MathF.Max(0, Remaining);
        // Stop also calls this method, and without HasRun an interrupted countdown could tick
        // because of an old end time.
        if (HasRun && rest <= TicksFrom && _lastTick - rest >= 1)
        {
            PlayTick();
            _lastTick = rest;
        }
        // The cast applies before the division, so 75.8 seconds become 75 and show as 01:15.
        var time = $"{(int)rest / 60:00}:{(int)rest % 60:00}";
        return new(Texts.Get("Training/Killed"), Spawner.KillCount.ToString(), Texts.Get("Training/TimeRemaining"), time);
    }

    protected override string GetResultText() => Spawner.KillCount.ToString();
}

/// <summary>A drill with distant moving dummies.</summary>
public sealed class SniperModeController : DynamicModeController
{
    /// <summary>
    /// Only the name differs here; the clock, the ticks and the result are inherited.
    /// </summary>
    public override string DisplayName => Texts.Get("Training/LongRange");
}
