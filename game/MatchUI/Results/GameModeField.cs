/*
 * Adds a callback to each step of the selection: the base class moves first, so a handler already
 * finds the selection updated.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Selects the modes for which statistics are shown.</summary>
public sealed class GameModeField : SelectField<StatsFilter>
{
    public Action? OnPreviousAction { get; set; }
    public Action? OnNextAction { get; set; }

    public override void SelectPrevious()
    {
        base.SelectPrevious();
        OnPreviousAction?.Invoke();
    }

    public override void SelectNext()
    {
        base.SelectNext();
        OnNextAction?.Invoke();
    }

    /// <summary>
    /// Only the title is shown; the image is left as it is.
    /// </summary>
    protected override void RenderValue(Label text, Image? image, StatsFilter value) => text.Text = GameModeLoader.GetFilterTitle(value);
}
