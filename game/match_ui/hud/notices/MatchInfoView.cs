namespace Korvanth.Vashmere.Game.UI;

/// <summary>A coloured line about a current event, such as a team that takes the hill.</summary>
public sealed class MatchInfoView : GameHudView
{
    private static readonly int _show = Animator.Hash("Show");
    private static readonly int _hide = Animator.Hash("Hide");

    [Field]
    private Label _text = null!;

    public void Show(string text, Color color)
    {
        Show();
        StopAllRoutines();
        _text.Text = text;
        _text.Color = color.WithAlpha(_text.Color.A);
        Animator!.SetTrigger(_show);
    }

    /// <summary>Fades out, but counts as hidden only afterwards.</summary>
    public override void Hide()
    {
        StopAllRoutines();
        Animator!.SetTrigger(_hide);
    }

    /// <summary>Hides the line without fading.</summary>
    public void HideNow() => base.Hide();
}
