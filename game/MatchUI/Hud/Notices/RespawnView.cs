/*
 * Counts down to a fixed time, and hides itself when that is reached or the match state is Winners
 * or higher.
 */
using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Tells dead players when they return.</summary>
public sealed class RespawnView : GameHudView
{
    [Field]
    private Label _text = null!;

    private float _end;

    public void Show(float seconds)
    {
        _end = Time.Now + seconds;
        // Comes before Refresh, which may hide the view again at once, as with 0 seconds.
        Show();
        Refresh();
    }

    protected override void OnFrame()
    {
        if (IsVisible)
            Refresh();
    }

    private void Refresh()
    {
        var left = _end - Time.Now;
        if (left <= 0 || GameController.Instance.CurrentStateId >= MatchStates.Winners)
            Hide();
        else
            _text.Text = TextUtils.Format(Texts.Get("GameState/BackIn"), (int)MathF.Ceiling(left));
    }
}
