namespace Korvanth.Vashmere.Game.UI;

/// <summary>A coloured message about the current event, such as which team takes the zone.</summary>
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

    /// <summary>Fades out. Until then it still counts as visible.</summary>
    public override void Hide()
    {
        StopAllRoutines();
        Animator!.SetTrigger(_hide);
    }

    /// <summary>Hides it without fading.</summary>
    public void HideNow() => base.Hide();
}
