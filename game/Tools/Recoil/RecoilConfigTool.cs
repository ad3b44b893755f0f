using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tools;

/// <summary>A wall in front of the player that marks every hit, to show a gun's recoil pattern.</summary>
public sealed class RecoilConfigTool : Component
{
    private const int MarkerCount = 200;
    private const float WallHeight = 2.5f;

    /// <summary>The distances that the buttons set, in metres.</summary>
    private const float Near = 6;
    private const float Middle1 = 15;
    private const float Middle2 = 25;
    private const float Far = 75;

    private static readonly Log _log = Log.GetLogger(nameof(RecoilConfigTool));
    private static readonly PerApp<RecoilConfigTool?> _instance = new();

    [Field]
    private PlayerController? _playerController;

    /// <summary>The wall. Its first child is the template of the hit markers.</summary>
    [Field]
    private Transform _aimTarget = null!;

    [Field]
    private RecoilConfigCanvas _canvas = null!;

    /// <summary>Shows the player from outside while the first-person view is off.</summary>
    [Field]
    private CharacterFollowCamera _followCamera = null!;

    /// <summary>The direction in which the wall stands. It does not follow the view, because a player who sprays has to move it.</summary>
    private Quaternion _direction = Quaternion.Identity;

    private readonly List<Transform> _markers = [];
    private int _nextMarker;

    public static RecoilConfigTool? Instance => _instance.Value;

    /// <summary>The distance from the player to the wall, in metres.</summary>
    public float TargetOffset { get; set; } = Near;

    protected override void OnCreated()
    {
        _instance.Value = this;
        _aimTarget.SceneObject.AddComponent<SurfaceMarkTrigger>().OnHit = OnTargetHit;
        _canvas.OnClearClickEvent += ClearHits;
        _canvas.OnNearClickEvent += () => PlaceWall(Near);
        _canvas.OnMiddle1ClickEvent += () => PlaceWall(Middle1);
        _canvas.OnMiddle2ClickEvent += () => PlaceWall(Middle2);
        _canvas.OnFarClickEvent += () => PlaceWall(Far);
        _canvas.OnDispersionOffClickEvent += ToggleDispersion;
        _canvas.SetDispersionButton(GunRecoil.PatternSpreadEnabled);

        var template = _aimTarget.GetChild(0);
        template.SceneObject.SetActive(false);
        for (var i = 0; i < MarkerCount; i++)
            _markers.Add(Clone(template, _aimTarget));
    }

    protected override void OnDestroyed()
    {
        if (_instance.Value == this)
            _instance.Value = null;
    }

    public void SetPlayer(PlayerController player)
    {
        _playerController = player;
        _followCamera.SetTarget(player.Transform);
        PlaceWall(TargetOffset);
    }

    /// <summary>Puts the wall where the player looks.</summary>
    private void PlaceWall(float distance)
    {
        TargetOffset = distance;
        if (_playerController != null)
            _direction = Maths.Euler(0, _playerController.Transform.EulerAngles.Y, 0);
    }

    protected override void OnLateFrame()
    {
        if (_playerController != null)
        {
            _followCamera.SceneObject.SetActive(_playerController.ViewMode == ViewMode.TPS);
            _aimTarget.Rotation = _direction;
            _aimTarget.Position = _playerController.Transform.Position + Vector3.Transform(new(0, WallHeight, TargetOffset), _direction);
            if (_playerController.Weaponry.CurrentWeapon is GunController gun)
            {
                _canvas.ShowRecoilProgress(gun.RecoilProgress);
                _canvas.ShowDispersionAngle(gun.CreateAccuracyData().AccuracyAngle);
            }
        }
        if (Input.KeyHeld(Key.LeftShift) && Input.KeyDown(Key.C))
            ClearHits();
    }

    public void OnTargetHit(RayHit hit, float distance, HitParameters parameters)
    {
        var marker = _markers[_nextMarker];
        _nextMarker = (_nextMarker + 1) % MarkerCount;
        marker.SceneObject.SetActive(true);
        marker.Position = hit.Point;
        _canvas.ShowDamage(parameters.GetDamage(distance));
    }

    public void ClearHits()
    {
        _log.Info("clear hit !!!");
        BulletHoleDecalsDrawer.Instance.Clear();
        foreach (var marker in _markers)
            marker.SceneObject.SetActive(false);
        _nextMarker = 0;
    }

    /// <summary>Turns random dispersion on or off. Without it, shots follow the recoil pattern exactly.</summary>
    public void ToggleDispersion()
    {
        GunRecoil.PatternSpreadEnabled = !GunRecoil.PatternSpreadEnabled;
        _canvas.SetDispersionButton(GunRecoil.PatternSpreadEnabled);
    }
}
