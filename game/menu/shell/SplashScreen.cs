using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main;

/// <summary>Covers the menu while the game starts, signs in or has lost its connection.</summary>
public sealed class SplashScreen : View
{
    [Field]
    private SceneObject _progress = null!;

    [Field]
    private Label _progressText = null!;

    /// <summary>Without its progress line.</summary>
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
