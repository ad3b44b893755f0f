/*
 * Shows the player's arms and rifle through a camera of their own and turns mouse and keys into
 * animation and sound. Enter builds camera and arms under the eye, and OnCreated dresses them and
 * puts the rifle in the hand. After that the owner calls Act in each frame, while OnLateFrame
 * reads from the animator what the reload has reached. A burst is one sound instance that Shoot
 * starts and Rest ends.
 */
namespace Korvanth.Vashmere.Start;

/// <summary>One's own arms before the eye, with a rifle that shoots at nothing in particular.</summary>
public sealed class OwnHands : Component
{
    private const string Weapon = "AKR";
    private const int WeaponNumber = 44;
    private const float SecondsPerShot = 0.1f;

    /// <summary>
    /// From the names of moments in the reload clip to the weapon's sound events. A moment that is
    /// missing here stays silent.
    /// </summary>
    private static readonly IReadOnlyDictionary<string, string> _sounds = new Dictionary<string, string>
    {
        ["MagazineOut"] = "MagazineOut",
        ["MagazineIn"] = "MagazineIn",
        ["GunLock1"] = "BoltBack",
        ["GunLock2"] = "BoltHome",
    };

    /// <summary>Sleeves and gloves.</summary>
    private static readonly IReadOnlyList<string> _parts = ["Arms/Guard/Guard/LOD0_Guard_A", "Arms/Guard/Guard/LOD0_Guard_G"];

    private Animator _animator = null!;
    private Engine.Animation.Clip _reload = null!;
    /// <summary>
    /// Seconds of the reload that the last frame had reached; 0 outside a reload.
    /// </summary>
    private float _reloaded;
    private AudioInstance? _burst;
    private float _nextShotAt;

    public static OwnHands Enter(Transform eye)
    {
        // This camera draws the "Fps" layer alone and clears only depth, so the arms lie over the
        // finished picture of the world and do not sink into walls. The walker's camera leaves the
        // same layer out.
        var fps = Physics.Layer("Fps");
        var view = new SceneObject("OwnView").AddComponent<Camera>();
        view.Transform.SetParent(eye, false);
        (view.Mask, view.Depth, view.Clear, view.Near, view.FieldOfView) = (1 << fps, 1, ClearMode.Depth, 0.02f, 58);
        var arms = Clone(Assets.Load<SceneObject>("Player/ArmsModel")!, eye);
        return arms.AddComponent<OwnHands>();
    }

    /// <summary>Loads what takes longest.</summary>
    public static void Prepare()
    {
        // The results are dropped here. The paths have to stay the same as those in OnCreated, or
        // this prepares the wrong things.
        foreach (var part in _parts)
            Assets.Load<SkinnedRenderer>(part);
        Assets.Load<SceneObject>($"Weapons/{Weapon}/{Weapon}_Parts");
    }

    protected override void OnCreated()
    {
        // Zip pairs by position: the first renderer gets the first part. Renderers beyond the list
        // keep what the prefab gave them.
        foreach (var (renderer, part) in SceneObject.GetComponentsInChildren<SkinnedRenderer>().Zip(_parts))
        {
            renderer.Mesh = Assets.Load<SkinnedRenderer>(part)!.Mesh;
            renderer.Material = Assets.Load<Material>("Arms/Guard/Guard_PBR");
        }
        _reload = Assets.Load<Engine.Animation.Clip>("Motion/Reload")!;
        _animator = AddComponent<Animator>();
        _animator.Skeleton = Assets.Load<Skeleton>("Motion/Arms");
        _animator.Graph = Assets.Load<AnimatorGraph>("Motion/Body");
        _animator.SetInt("WeaponNO", WeaponNumber);
        _animator.SetTrigger("TakeWeapon");

        // First throws if the skeleton has no bone of this name. As a child of the bone, the rifle
        // follows the hand.
        var hand = SceneObject.GetComponentsInChildren<Transform>().First(bone => bone.Name == "BipBase R Hand");
        var rifle = Clone(Assets.Load<SceneObject>($"Weapons/{Weapon}/{Weapon}_Parts")!, hand);
        // Hidden parts are included, since an animation may show them later, and on another layer
        // the arms' camera would not draw them.
        foreach (var renderer in rifle.GetComponentsInChildren<MeshRenderer>(inactive: true))
        {
            renderer.SceneObject.Layer = Physics.Layer("Fps");
            renderer.Material = Assets.Load<Material>($"Weapons/{Weapon}/{Weapon}_PBR");
        }
        rifle.AddComponent<Animator>().Graph = Assets.Load<AnimatorGraph>("Motion/Weapon");
        Play("Draw");
    }

    /// <summary>What the player does with his hands in this frame.</summary>
    /// <param name="isFree">Nothing else has the keys.</param>
    public void Act(bool isFree)
    {
        if (!isFree)
        {
            Rest();
            return;
        }
        _animator.SetBool("Aiming", Input.MouseHeld(1));
        if (Input.KeyDown(Key.R))
            _animator.SetTrigger("Reload");
        if (Input.KeyDown(Key.F))
            _animator.SetTrigger("Inspect");
        if (Input.MouseHeld(0) && !_animator.GetState(1).IsName("Reload_" + Weapon))
            Shoot();
        else
            Rest();
    }

    /// <summary>
    /// Can be called in each frame without a shot: once the burst is let go, the field is null and
    /// nothing happens. The parameter has to be set before the release, while the instance is still
    /// held.
    /// </summary>
    private void Rest()
    {
        _burst?.Set("stop_burst", 1);
        _burst?.Release();
        _burst = null;
    }

    protected override void OnDisabled() => Rest();

    /// <summary>
    /// The sound runs through the whole burst; only the animation is paced. After a shot at 2.00 s,
    /// a frame at 2.09 does nothing, and one at 2.12 shoots and sets the next time to 2.22.
    /// </summary>
    private void Shoot()
    {
        if (_burst == null)
            (_burst = Audio.Create($"event:/Weapons/{Weapon}/Shot")).Start();
        if (Time.Now < _nextShotAt)
            return;
        _nextShotAt = Time.Now + SecondsPerShot;
        _animator.SetTrigger("Shoot");
    }

    private static void Play(string sound)
    {
        var instance = Audio.Create($"event:/Weapons/{Weapon}/{sound}");
        instance.Start();
        instance.Release();
    }

    /// <summary>What a reload sounds like follows the hands, and shots go through the eye.</summary>
    protected override void OnLateFrame()
    {
        // The parent is the eye. The walker sets its rotation anew in each frame, so the shake
        // does not add up.
        Transform.Parent!.LocalRotation *= Maths.Euler(_animator.ViewShake);
        var state = _animator.GetState(1);
        // The state's time is a share of its length: 0.5 of 3 s is 1.5 s. Moments after the last
        // frame's time and up to this one are played, so each sounds once. Outside the reload this
        // is 0, which readies the next one.
        var now = state.IsName("Reload_" + Weapon) ? state.Time * state.Length : 0;
        foreach (var (at, what) in _reload.Moments)
            if (at > _reloaded && at <= now && _sounds.TryGetValue(what, out var sound))
                Play(sound);
        _reloaded = now;
    }
}
