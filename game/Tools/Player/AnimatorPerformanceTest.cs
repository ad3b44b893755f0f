/*
 * Fills the scene with copies of one animated person and shows the average frame rate while they
 * play. The buttons switch the animator graph or fire a trigger on every animator found in the
 * loaded scenes, not just on the people created here. The cost of two and three layers can thus be
 * compared with the same crowd.
 */
namespace Korvanth.Vashmere.Player.Test;

/// <summary>Measures the cost of animators: a scene full of them, a frame counter, and buttons that animate them all.</summary>
public sealed class AnimatorPerformanceTest : Component
{
    private static readonly int _reload = Animator.Hash("reload");
    private static readonly int _shoot = Animator.Hash("shoot");

    [Field]
    private AnimatorGraph _animatorController2layer = null!;

    [Field]
    private AnimatorGraph _animatorController3layer = null!;

    [Field]
    private Label _fpsText = null!;

    [Field]
    private int _people;

    [Field]
    private Button? _twoLayers;

    [Field]
    private Button? _threeLayers;

    [Field]
    private Button? _reloadButton;

    [Field]
    private Button? _shootButton;

    private float _start;
    private int _frames;

    protected override void OnCreated()
    {
        _start = Time.UnscaledNow;
        Quality.TargetFps = 60;
        // Rows of six, 0.6 apart, with 0.8 between rows. Person 7 has column 7 % 6 = 1 and row 7 /
        // 6 = 1, so they stand at x = 0.6, z = 0.8.
        for (var i = 0; i < _people; i++)
            AddPerson(new(i % 6 * 0.6f, 0, i / 6 * 0.8f));
        Bind(_twoLayers, UseTwoLayers);
        Bind(_threeLayers, UseThreeLayers);
        Bind(_reloadButton, Reload);
        Bind(_shootButton, Shoot);
    }

    private static void Bind(Button? button, Action act)
    {
        // A button that isn't assigned in the scene just leaves its action out.
        if (button != null)
            button.Clicked += act;
    }

    private void AddPerson(Vector3 place)
    {
        var person = Clone(ResourceLoader.Load<SceneObject>("Tools/TestPerson"), Transform);
        person.Transform.LocalPosition = place;
        person.Transform.LocalEulerAngles = new(0, 180, 0);
        person.GetComponent<Animator>()!.Graph = _animatorController2layer;
    }

    protected override void OnFrame()
    {
        _frames++;
        // An average since creation, not a current value: 300 frames in 6 seconds show 50.
        // Switching the graph doesn't restart it, so a change shows only slowly.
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
        foreach (var animator in Scenes.FindAll<Animator>())
            animator.Graph = graph;
    }

    private static void Trigger(int trigger)
    {
        foreach (var animator in Scenes.FindAll<Animator>())
            animator.SetTrigger(trigger);
    }
}
