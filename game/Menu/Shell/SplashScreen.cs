using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main;

/// <summary>Covers the menu while the game starts, signs in or reconnects.</summary>
public sealed class SplashScreen : View
{
    private const string FirstStartsKey = "splash_screen_first_start";
    private const int FirstStarts = 2;

    /// <summary>Seconds before another picture may be chosen. Until then every splash screen shows the same one.</summary>
    private const float PictureTime = 180;

    private static readonly PerApp<(int Picture, float ChosenAt)> _choice = new();

    /// <summary>One picture each. New players see the first one, others a random one.</summary>
    [Field]
    private SceneObject[] _splashScreens = [];

    [Field]
    private SceneObject _progress = null!;

    [Field]
    private Label _progressText = null!;

    protected override void OnCreated()
    {
        var starts = LocalStore.GetInt(FirstStartsKey);
        if (_choice.Value.ChosenAt == 0 || Time.UnscaledNow - _choice.Value.ChosenAt > PictureTime)
        {
            _choice.Value = (starts < FirstStarts ? 0 : Rand.Range(0, _splashScreens.Length), Math.Max(Time.UnscaledNow, 0.001f));
            LocalStore.SetInt(FirstStartsKey, Math.Min(starts + 1, FirstStarts));
        }
        for (var i = 0; i < _splashScreens.Length; i++)
            _splashScreens[i].SetActive(i == _choice.Value.Picture);
    }

    /// <summary>Hides the progress line until <see cref="SetProgressText"/> is called.</summary>
    public override void Show()
    {
        base.Show();
        _progress.SetActive(false);
    }

    public void SetProgressText(string text)
    {
        _progress.SetActive(true);
        _progressText.Text = text;
    }
}
