/*
 * Shows the average frame rate while buttons switch the graph of all animators found in the scene
 * or set a trigger on them, so the cost of two and three layers can be compared.
 */
namespace Korvanth.Vashmere.Player.Test;

/// <summary>Compares what animators cost: a scene full of them, a counter of frames, and buttons that make them all do something.</summary>
public sealed class AnimatorPerformanceTest : Component
{
    /// <summary>
    /// Hashed once, so a click does not have to look the trigger up by its name.
    /// </summary>
    private static readonly int _reload = Animator.Hash("reload");
    private static readonly int _shoot = Animator.Hash("shoot");

    [Field]
    private AnimatorGraph _animatorController2layer = null!;

    [Field]
    private AnimatorGraph _animatorController3layer = null!;

    [Field]
    private Label _fpsText = null!;

    [Field]
    private Button _twoLayers = null!;

    [Field]
    private Button _threeLayers = null!;

    [Field]
    private Button _reloadButton = null!;

    [Field]
    private Button _shootButton = null!;

    private float _start;
    private int _frames;

    protected override void OnCreated()
    {
        _start = Time.UnscaledNow;
        // Also limits what the counter can show: differences in cost appear once the rate falls
        // below 60.
        Quality.TargetFps = 60;
        _twoLayers.Clicked += UseTwoLayers;
        _threeLayers.Clicked += UseThreeLayers;
        _reloadButton.Clicked += Reload;
        _shootButton.Clicked += Shoot;
    }

    protected override void OnFrame()
    {
        _frames++;
        // Averages over the whole time since OnCreated, so a change shows slowly: 600 frames in
        // 10.5 seconds give 57. Unscaled time keeps slow motion out of it, and the check avoids a
        // division by zero.
        var passed = Time.UnscaledNow - _start;
        if (passed > 0)
            _fpsText.Text = ((int)(_frames / passed)).ToString();
    }

    public void UseTwoLayers() => Use(_animatorController2layer);

    public void UseThreeLayers() => Use(_animatorController3layer);

    public void Reload() => Trigger(_reload);

    public void Shoot() => Trigger(_shoot);

    private static void Use(AnimatorGraph graph)
    {
        // Searches anew at each click, so animators added since then are included.
        foreach (var animator in Scenes.FindAll<Animator>())
            animator.Graph = graph;
    }

    private static void Trigger(int trigger)
    {
        foreach (var animator in Scenes.FindAll<Animator>())
            animator.SetTrigger(trigger);
    }
}
