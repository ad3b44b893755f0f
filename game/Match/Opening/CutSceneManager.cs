/*
 * Plays an opening film in its own scenes and then runs a callback that starts whatever comes
 * next. The static methods Begin and Play store the callback and load the scenes; the component
 * then picks the full or the short film in OnStarted and calls back when it ends. Both versions
 * share one timeline, that of the full film: the short one counts as its tail, so sounds and music
 * are moved forward by the difference in length. A stored flag decides which version plays.
 */
using Korvanth.Engine.Animation;
using Korvanth.Vashmere.Level;

namespace Korvanth.Vashmere.Match;

/// <summary>Plays the opening film of a seasonal mode. The first time it plays in full, later a shorter version.</summary>
public sealed class CutSceneManager : Component
{
    private const string StageScene = "TO_NewYear_2";
    private const string FilmScene = "Teaser";
    private const string PlayedKey = "FullCutScenePlayed";

    /// <summary>Seconds of the whole film.</summary>
    private const float MusicStart = 12.07f;
    /// <summary>
    /// Seconds before the end of the clip at which the closing fade begins. With a clip of 20
    /// seconds and a fadeInTime of 1, the fade starts at 18 and the callback runs at about 19.
    /// </summary>
    private const float ClosingFade = 2;

    private static readonly Log _log = Log.GetLogger(nameof(CutSceneManager));
    /// <summary>
    /// Carries the callback from the static Play to the component, which has no other link to the
    /// caller.
    /// </summary>
    private static readonly PerApp<Action?> _onFinished = new();

    [Field]
    private Graphic fadeImage = null!;

    /// <summary>Opacity of the colour, from 0 to 1.</summary>
    [Field]
    private Curve fadeCurve = new();

    /// <summary>In seconds.</summary>
    [Field]
    private float fadeOutTime = 1;

    [Field]
    private Color fadeOutColor = Color.Black;

    /// <summary>In seconds.</summary>
    [Field]
    private float fadeInTime = 1;

    [Field]
    private Color fadeInColor = Color.Black;

    [Field]
    private Animator _shortCutSceneAnimator = null!;

    [Field]
    private Clip _shortAnimationClip = null!;

    [Field]
    private Animator _fullCutSceneAnimator = null!;

    /// <summary>
    /// Needed for the short film too, because its length gives the offset.
    /// </summary>
    [Field]
    private Clip _fullAnimationClip = null!;

    /// <summary>With the film, if the mode of the player's room has one.</summary>
    public static void Begin(Action match)
    {
        // Outside a room FindMatch returns null, the pattern fails and the match starts at once.
        if (FindMatch() is var (gameMode, _) && gameMode.HasFilm)
            Play(match);
        else
            match();
    }

    /// <summary>Messages of the room wait until the film is over.</summary>
    public static void Play(Action onFinished)
    {
        _onFinished.Value = onFinished;
        PhotonNetwork.isMessageQueueRunning = false;
        if (FindMatch() is var (gameMode, level))
            SoundManager.Instance.Loader.LoadGameBanks(gameMode, level);
        // The stage replaces the loaded scenes, so it must come before the film, which is added to
        // it.
        Scenes.Load(StageScene, additive: false);
        Scenes.Load(FilmScene, additive: true);
    }

    /// <summary>Null if the film is played without a match.</summary>
    private static (GameMode GameMode, LevelDefinition Level)? FindMatch() =>
        PhotonNetwork.inRoom
            ? (GameModeLoader.LoadGameMode(PhotonNetwork.room!.GetGameMode()), LevelCatalog.GetLevel(PhotonNetwork.room!.GetLevelName()))
            : null;

    protected override void OnStarted()
    {
        StartRoutine(Fade(0, 1, fadeOutTime, fadeOutColor));
        // A missing key reads as 0, so the first film is the full one.
        if (LocalStore.GetInt(PlayedKey, 0) == 0)
            PlayFull();
        else
            PlayShort();
    }

    private void PlayFull()
    {
        _log.Info("Play Full");
        Begin(_fullCutSceneAnimator, offset: 0);
        StartRoutine(
            End(
                _fullAnimationClip.Length,
                () =>
                {
                    // Written only at the end, so a film that was broken off plays in full again.
                    // It is saved before the callback moves the game on.
                    LocalStore.SetInt(PlayedKey, 1);
                    LocalStore.Flush();
                    _onFinished.Value?.Invoke();
                }
            )
        );
    }

    private void PlayShort()
    {
        // With clips of 30 and 20 seconds the offset is 10: a sound at 14 plays after 4 seconds,
        // one at 6 is dropped, and the music starts after 2.07.
        var offset = _fullAnimationClip.Length - _shortAnimationClip.Length;
        _log.Info($"Play Short {offset}");
        Begin(_shortCutSceneAnimator, offset);
        StartRoutine(End(_shortAnimationClip.Length, () => _onFinished.Value?.Invoke()));
    }

    /// <param name="offset">Seconds to skip at the beginning of the film.</param>
    private void Begin(Animator film, float offset)
    {
        film.SceneObject.SetActive(true);
        // Schedule subtracts the offset from the sound's own play time, so a second call would
        // shift it twice.
        foreach (var sound in Scenes.FindAll<SoundPointBase>())
            sound.Schedule(offset);
        StartRoutine(StartMusic(MusicStart - offset));
    }

    private static IEnumerator StartMusic(float delay)
    {
        yield return new WaitSeconds(delay);
        // Looked up again after the wait: a player who is no longer in a room gets no music.
        if (FindMatch() is var (gameMode, level))
            SoundManager.Instance.StartLevelLoading(gameMode, level);
    }

    private IEnumerator End(float duration, Action finished)
    {
        yield return new WaitSeconds(duration - ClosingFade);
        yield return Fade(1, 0, fadeInTime, fadeInColor);
        finished();
    }

    /// <summary>
    /// The curve turns progress into opacity, and the closing fade runs through it backwards: from
    /// 1 to 0, a quarter of the duration gives 0.75. A duration of 0 skips the loop and sets the
    /// end value directly.
    /// </summary>
    private IEnumerator Fade(float from, float to, float duration, Color color)
    {
        for (var passed = 0f; passed < duration; passed += Time.Delta)
        {
            fadeImage.Color = color.WithAlpha(fadeCurve.Evaluate(Maths.Lerp(from, to, passed / duration)));
            yield return null;
        }
        // The loop stops before progress reaches 1, so the exact end value is set here.
        fadeImage.Color = color.WithAlpha(fadeCurve.Evaluate(to));
    }
}
