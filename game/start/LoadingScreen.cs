/*
 * Covers the loading of a level: Show clones the prefab and fills in what stays the same, and Tell
 * renews the step and the share while the work goes on.
 */
using Korvanth.Vashmere.Level;

namespace Korvanth.Vashmere.Start;

/// <summary>What one sees while a level comes: its name, its plan, and how far its light is.</summary>
public sealed class LoadingScreen : Component
{
    [Field]
    private Label _name = null!;

    [Field]
    private RawImage _radar = null!;

    [Field]
    private CanvasRect _progress = null!;

    [Field]
    private Label _share = null!;

    [Field]
    private Label _step = null!;

    public static LoadingScreen Show(LevelDefinition level)
    {
        var screen = Clone(Assets.Load<LoadingScreen>("Start/Loading")!);
        // The screen outlives the scene change, so whoever shows it has to destroy it.
        screen.SceneObject.KeepAcrossScenes();
        screen._name.Text = level.DisplayName;
        screen._radar.Texture = level.Schema.Texture;
        screen.Tell("Loading the level", 0);
        return screen;
    }

    /// <summary>
    /// Progress runs from 0 to 1: 0.25 writes "25 %" and ends the bar at a quarter.
    /// </summary>
    public void Tell(string step, float progress)
    {
        _step.Text = step;
        _share.Text = $"{progress * 100:0} %";
        _progress.AnchorMax = new(progress, 1);
    }
}
