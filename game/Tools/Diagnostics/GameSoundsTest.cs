/*
 * Loads the shared banks at the start, plays four sounds in a fixed order on each click, and
 * unloads the same banks when the component is destroyed.
 */
using Korvanth.Vashmere.Game.Sound;

namespace Korvanth.Vashmere.Tools;

/// <summary>Plays the sounds that all modes share, one after the other.</summary>
public sealed class GameSoundsTest : Component
{
    private const float Pause = 1;

    [Field]
    private GameSoundParameters _sounds = null!;

    [Field]
    private Button _button = null!;

    protected override void OnStarted()
    {
        // The banks are requested before the button is connected, so no click can ask for a sound
        // earlier than that.
        foreach (var bank in _sounds.GameBanks)
            SoundLoader.LoadBank(bank);
        // Each click starts its own routine, so a second click during a run makes the two overlap.
        _button.Clicked += () => StartRoutine(PlayAll());
    }

    private IEnumerator PlayAll()
    {
        foreach (var sound in (string[])[_sounds.WarmupClockTick, _sounds.WarmupClockTickFinish, _sounds.ClockTick, _sounds.RewardItem])
        {
            SoundManager.Instance.PlayOneShot(sound);
            yield return new WaitSeconds(Pause);
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var bank in _sounds.GameBanks)
            SoundLoader.UnloadBank(bank);
    }
}
