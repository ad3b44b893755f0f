/*
 * Redraws the map and its icons on every UpdateView, either as a radar that turns around the
 * player or as a fixed map of the whole level. Init must run first, since it scales the map and
 * creates the two pools of views, and SetPlayer must supply the local player, whose team decides
 * the colour of marks. UpdateView stores the player's position and DrawMap the sine and cosine of
 * the yaw. Project then uses these to place what Draw takes from the radar snapshot and the added
 * markers.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Game.Radar;

/// <summary>
/// The map around the player, which turns with them, or the whole level. Players and objects beyond its edge are shown at the rim.
/// </summary>
public sealed class RadarView : HudComponentView
{
    /// <summary>The size of half a level for which the scale of the map is defined.</summary>
    private const float ReferenceCameraSize = 60;

    /// <summary>The distance of icons from the edge of the radar.</summary>
    private const float RimWidth = 15;

    // The sizes of icons. Those of players have size 1.
    private const float ThingSize = 1.3f;
    private const float FullMapSize = 1.35f;

    [Field]
    private CanvasRect _miniMapTransform = null!;

    [Field]
    private CanvasRect _schemaTransform = null!;

    [Field]
    private RawImage _miniMapImage = null!;

    [Field]
    private SceneObject _miniMap = null!;

    [Field]
    private CanvasRect _fullMapTransform = null!;

    [Field]
    private RawImage _fullMapImage = null!;

    [Field]
    private SceneObject _fullMap = null!;

    [Field]
    private Color _ctColor = Color.White;

    [Field]
    private Color _trColor = Color.White;

    /// <summary>Null for the colour of the player's own team.</summary>
    [Field]
    private Color? _enemyColor;

    [Field]
    private Sprite _ballonSprite = null!;

    [Field]
    private Sprite _arrowSprite = null!;

    [Field]
    private Sprite _diedSprite = null!;

    [Field]
    private Sprite _lastPositionSprite = null!;

    [Field]
    private Sprite _yUpPositionSprite = null!;

    [Field]
    private Sprite _yDownPositionSprite = null!;

    /// <summary>The difference in height, in metres, from which players are shown as above or below.</summary>
    [Field]
    private float _yPositionLimit = 2.5f;

    /// <summary>
    /// The side of the level's picture on the radar for a camera size of 60. Init scales it by the
    /// level's own camera size, so that a metre has the same length on the radar in every level:
    /// with 1024, it is 1024 / 120, or about 8.5 units.
    /// </summary>
    [Field]
    private float _levelSize = 1024;

    [Field]
    private BallonView _thisBallonView = null!;

    [Field]
    private BallonView _ballonView = null!;

    [Field]
    private BallonView _yPosArrowView = null!;

    /// <summary>How long places where players died or were last seen are shown, in seconds.</summary>
    [Field]
    private float _ballonTimeout = 3;

    [Field]
    private Curve _ballonColorCurve = Curve.One;

    [Field]
    private bool _fullVersion;

    private readonly List<IRadarMarker> _markers = [];
    private float _cameraSize;
    private Vector3 _cameraPosition;
    private float _fullMapWidth;
    private float _radarRadius;
    private BallonViewPool _ballonPool = null!;
    private BallonViewPool _heightArrowPool = null!;
    private PlayerController? _localPlayer;
    private Vector3 _here;
    /// <summary>
    /// The sine and cosine of the angle by which Project turns points. DrawMap sets them before any
    /// icon is placed; 0 and 1 leave points unturned.
    /// </summary>
    private float _sin;
    private float _cos = 1;

    /// <summary>Set by modes that show some players differently.</summary>
    public IRadarPlayerDrawer? PlayerDrawer { get; set; }
    public Action<bool>? OnFullVersionChangedHandler { get; set; }

    /// <summary>Whether the whole level is shown.</summary>
    public bool FullVersion
    {
        // The handler is called even if the value stays the same. The maps themselves are swapped
        // at the next UpdateView, when DrawMap compares this value with the active map.
        set
        {
            _fullVersion = value;
            OnFullVersionChangedHandler?.Invoke(value);
        }
    }

    /// <summary>
    /// Call this once, before the first UpdateView. A second call would scale _levelSize again and
    /// subscribe to the settings twice.
    /// </summary>
    public void Init(LevelSchema schema, int maxPlayers)
    {
        _radarRadius = this.CanvasRect.Rect.Width / 2 - RimWidth;
        _miniMapImage.Texture = _fullMapImage.Texture = schema.Texture;
        _miniMapImage.Enabled = _fullMapImage.Enabled = schema.Texture != null;
        (_cameraSize, _cameraPosition) = (schema.CameraSize, schema.CameraPosition);
        // A camera size of 90, for example, turns 1024 into 1536.
        _levelSize *= _cameraSize / ReferenceCameraSize;
        _schemaTransform.SizeDelta = new(_levelSize);
        _fullMapWidth = _fullMapTransform.Rect.Width;
        // For 10 players, each pool is asked for 20 views. Once a pool has none left, further
        // icons or arrows are left out for that update.
        _ballonPool = new(_ballonView, 2 * maxPlayers);
        _heightArrowPool = new(_yPosArrowView, 2 * maxPlayers);
        _miniMap.SetActive(!_fullVersion);
        _fullMap.SetActive(_fullVersion);
        SetControlsSettings(ControlsSettingsManager.Instance.Settings);
        ControlsSettingsManager.Instance.SettingsChanged += SetControlsSettings;
    }

    protected override void OnDestroyed()
    {
        // The manager may be gone before this view is, so its instance is only used if it still
        // exists.
        if (ControlsSettingsManager.HasInstance)
            ControlsSettingsManager.Instance.SettingsChanged -= SetControlsSettings;
    }

    /// <summary>Moves the radar with the button that lies on it and has the same name.</summary>
    private void SetControlsSettings(ControlsSettings settings)
    {
        // Without custom settings the radar stays where it is.
        if (settings.CustomSettings is { } custom)
            ControlsSettingsManager.ApplyElement(this.CanvasRect, Array.Find(custom.Buttons, placed => placed.Name == Name)?.Element);
    }

    /// <summary>
    /// Markers stay in the list for the life of the view. To stop being drawn, a marker must return
    /// false from ShouldShow, which is asked at each update.
    /// </summary>
    public void AddMarker(IRadarMarker marker) => _markers.Add(marker);

    public void AddMarker(Vector3 position, Sprite sprite, Color color) =>
        AddMarker(new StaticRadarMarker(new RadarMarkerData(sprite, color, 1, position)));

    public void AddMarker(Vector3 position, SpriteColorPair pair) => AddMarker(position, pair.Sprite, pair.Color);

    public override void SetPlayer(PlayerController? player)
    {
        SetVisible(player != null);
        _localPlayer = player;
        if (RadarManager.IsNetworkReady)
            RadarManager.Instance.SetLocalPlayer(player);
    }

    public override void UpdateView(PlayerController player)
    {
        // Must be set before DrawMap and Draw, because Project measures from it on the radar and
        // height arrows compare with its Y.
        _here = player.Transform.Position;
        DrawMap(player);
        // Counting starts again so that this update reuses the views of the last one. HideUnused
        // then hides those that were not taken, which is all of them while the network is not
        // ready.
        _ballonPool.ResetCounter();
        _heightArrowPool.ResetCounter();
        if (RadarManager.IsNetworkReady)
            Draw(player, RadarManager.Instance, RadarManager.Instance.GetSnapshot(_ballonTimeout));
        _heightArrowPool.HideUnused();
        _ballonPool.HideUnused();
    }

    private void DrawMap(PlayerController player)
    {
        // The active state of the large map tells which mode was drawn last, so the swap happens
        // only when the mode has changed.
        if (_fullMap.ActiveSelf != _fullVersion)
            SwitchMaps();
        // The whole level is drawn unturned. On the radar, the yaw turns the map so that the
        // player's forward direction is up.
        var yaw = player.Transform.EulerAngles.Y;
        (_sin, _cos) = _fullVersion ? (0, 1) : MathF.SinCos(yaw * Maths.DegToRad);
        if (!_fullVersion)
        {
            _schemaTransform.AnchoredPosition = ToMap(_cameraPosition - _here, _levelSize);
            _miniMapTransform.LocalRotation = Maths.Euler(0, 0, yaw);
        }
        // On the radar this gives the centre, as the player is zero away from themselves. There
        // the map turns instead of the icon; on the large map the icon turns by the negative yaw.
        _thisBallonView.RectTransform.AnchoredPosition = Project(_here);
        _thisBallonView.Transform.LocalRotation = Maths.Euler(0, 0, _fullVersion ? -yaw : 0);
        _thisBallonView.SetSprite(SpriteOf(player) ?? _ballonSprite);
        _thisBallonView.SetColor(ColorOf(player) ?? GetTeamColor(player.Team));
    }

    /// <summary>Switches between the radar and the large map in the centre of the screen. The icons move to the visible map.</summary>
    private void SwitchMaps()
    {
        _fullMap.SetActive(_fullVersion);
        _miniMap.SetActive(!_fullVersion);
        // The large map must be centred before the next line copies its position to the parent of
        // the icons.
        _fullMapTransform.Position = new(Screen.Width / 2f, Screen.Height / 2f, 0);
        _ballonView.Transform.Parent!.Position = (_fullVersion ? _fullMapTransform : _miniMapTransform).Position;
        _thisBallonView.SetSize(_fullVersion ? FullMapSize : 1);
    }

    /// <summary>
    /// Drops the height and scales metres to map units. With a camera size of 60 and a size of
    /// 1024, a point 60 metres from the centre lands at 512, the edge of the picture.
    /// </summary>
    private Vector2 ToMap(Vector3 way, float size) => new Vector2(way.X, way.Z) / (2 * _cameraSize) * size;

    /// <summary>Converts a position in the level to one relative to the centre of the rotated map.</summary>
    private Vector2 Project(Vector3 point)
    {
        // The large map is centred on the level's camera, the radar on the player.
        var at = _fullVersion ? ToMap(point - _cameraPosition, _fullMapWidth) : ToMap(point - _here, _levelSize);
        // At a yaw of 90 degrees, a point at (10, 0) becomes (0, 10): what lies along positive X
        // is straight ahead of the player and appears at the top.
        return new(at.X * _cos - at.Y * _sin, at.X * _sin + at.Y * _cos);
    }

    /// <summary>
    /// The order is also a priority, because all of these share one pool of icons: when it runs
    /// out, objects are lost first and teammates last.
    /// </summary>
    private void Draw(PlayerController local, RadarManager manager, RadarSnapshot known)
    {
        foreach (var player in known.Teammates)
            DrawPlayer(player);
        foreach (var player in known.VisibleEnemies)
            DrawPlayer(player);
        // The two kinds of marks are aged with different clocks, network time for deaths and local
        // time for last sightings. Each must match the clock that set the mark's time, or the
        // fading would be wrong.
        foreach (var mark in known.DeadMarks.Values)
            DrawMemory(mark, PhotonNetwork.time, _diedSprite);
        foreach (var mark in known.LastSeenMarks.Values)
            DrawMemory(mark, Time.Now, _lastPositionSprite);
        foreach (var weapon in known.Weapons)
            DrawItem(local, manager.WeaponDrawers.GetValueOrDefault(weapon.WeaponId), weapon.Position, weapon.Spotted);
        foreach (var marker in _markers)
            if (marker.ShouldShow(local))
            {
                var data = marker.GetData(local);
                DrawBallon(data.Position, data.Color, data.Alpha, data.Sprite, ThingSize);
            }
        foreach (var thing in known.Objects)
            DrawItem(local, manager.ObjectDrawers.GetValueOrDefault(thing.Name), thing.Position, thing.Spotted);
    }

    private void DrawPlayer(PhotonPlayer player)
    {
        var body = PlayerManager.Instance.GetPlayerByActorId(player.actorID);
        // A player in the snapshot may have no body at the moment, and then has no position to
        // draw.
        if (body == null)
            return;
        var position = body.Transform.Position;
        DrawBallon(position, ColorOf(body) ?? GetMarkColor(body.Team), 1, SpriteOf(body));
        DrawHeightArrow(position);
    }

    private void DrawMemory(in RadarPlayerMark mark, double now, Sprite sprite)
    {
        // The curve gets the age as a share of the timeout: a mark 1.5 seconds old is evaluated at
        // 0.5 if the timeout is 3.
        var alpha = _ballonColorCurve.Evaluate((float)(now - mark.Time) / _ballonTimeout);
        DrawBallon(mark.Position, GetMarkColor(mark.Team), alpha, sprite);
    }

    private void DrawItem(PlayerController local, IRadarItemDrawer? drawer, Vector3 position, bool spotted)
    {
        // The drawer is null when none is registered for the weapon or object, which is then not
        // shown.
        if (drawer == null || !drawer.ShouldShow(local, spotted))
            return;
        DrawBallon(position, drawer.GetColor(local, spotted), drawer.GetAlpha(local, spotted), drawer.GetSprite(local, spotted), ThingSize);
        DrawHeightArrow(position);
    }

    /// <param name="sprite">The icon. Null for a player, who is shown as a dot or as an arrow at the edge.</param>
    private void DrawBallon(Vector3 position, Color color, float alpha, Sprite? sprite, float size = 1)
    {
        if (!_ballonPool.HasAvailable)
            return;
        var at = Project(position);
        var isOutside = !_fullVersion && at.Length() >= _radarRadius;
        // Shortens the vector to the rim but keeps its direction. With a radius of 85, (102, 136)
        // has length 170 and becomes (51, 68).
        if (isOutside)
            at *= _radarRadius / at.Length();
        // The view may have shown something else in the last update, so everything about it is set
        // again below, even the zero rotation.
        var ballon = _ballonPool.Get();
        ballon.SetColor(color);
        ballon.SetAlpha(alpha);
        ballon.SetSize(_fullVersion ? size * FullMapSize : size);
        ballon.SetSprite(
            sprite != null ? sprite
            : isOutside ? _arrowSprite
            : _ballonSprite
        );
        ballon.RectTransform.AnchoredPosition = at;
        // The angle is 0 at the top of the rim and -90 degrees at the right, so the arrow points
        // away from the centre. Icons with their own sprite stay upright.
        var angle = isOutside && sprite == null ? MathF.Atan2(-at.X, at.Y) * Maths.RadToDeg : 0;
        ballon.Transform.LocalRotation = Maths.Euler(0, 0, angle);
    }

    private void DrawHeightArrow(Vector3 position)
    {
        var at = Project(position);
        var above = position.Y - _here.Y;
        // No arrow is drawn for small differences in height, nor for icons held at the rim. With a
        // limit of 2.5, a player 2.4 metres higher gets none and one 2.5 metres higher does.
        if (MathF.Abs(above) < _yPositionLimit || !_fullVersion && at.Length() >= _radarRadius || !_heightArrowPool.HasAvailable)
            return;
        var arrow = _heightArrowPool.Get();
        arrow.SetSprite(above < 0 ? _yDownPositionSprite : _yUpPositionSprite);
        arrow.SetAlpha(1);
        arrow.RectTransform.AnchoredPosition = at;
    }

    private Sprite? SpriteOf(PlayerController player) =>
        PlayerDrawer != null && PlayerDrawer.HasSprite(player) ? PlayerDrawer.GetSprite(player) : null;

    private Color? ColorOf(PlayerController player) =>
        PlayerDrawer != null && PlayerDrawer.HasColor(player) ? PlayerDrawer.GetColor(player) : null;

    /// <summary>
    /// Throws for any team but these two, so a player of another team can only be drawn with a
    /// colour from PlayerDrawer.
    /// </summary>
    private Color GetTeamColor(Team team) =>
        team switch
        {
            Team.Tr => _trColor,
            Team.Ct => _ctColor,
            _ => throw new NotSupportedException($"Team {team} not supported!"),
        };

    /// <summary>
    /// Needs the local player from SetPlayer. The enemy colour, if set, replaces the team colour
    /// for everyone who is not on the local player's team.
    /// </summary>
    private Color GetMarkColor(Team team) => team != _localPlayer!.Team && _enemyColor is { } color ? color : GetTeamColor(team);
}
