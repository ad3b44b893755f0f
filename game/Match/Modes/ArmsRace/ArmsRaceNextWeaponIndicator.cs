/*
 * Draws the next ladder weapon, the level number and a row of pooled markers for the kills.
 * UpdateView does its work only when the level or the kill count differs from _shown. Controller
 * must be set and Initialize must have run before the first update.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>Shows the next weapon and how many kills are missing.</summary>
public sealed class ArmsRaceNextWeaponIndicator : HudComponentView
{
    [Field]
    private ArmsRaceKillMarker _marker = null!;

    [Field]
    private Image _imageWeapon = null!;

    [Field]
    private Label _fieldLevel = null!;

    /// <summary>The number of weapons.</summary>
    [Field]
    private Label _countText = null!;

    private ViewPool<ArmsRaceKillMarker> _markerPool = null!;
    /// <summary>
    /// Null before the first update, so that one draws even at level 0 with no kills.
    /// </summary>
    private (int Level, int Kills)? _shown;

    public ArmsRaceController Controller { get; set; } = null!;

    public override void Initialize()
    {
        base.Initialize();
        _markerPool = new ViewPool<ArmsRaceKillMarker>(_marker, ArmsRaceController.MaxKillsPerWeapon);
    }

    public override void SetPlayer(PlayerController? player) => SceneObject.SetActive(player != null);

    public override void UpdateView(PlayerController player)
    {
        var (level, kills) = (player.Owner!.GetLevel(), player.Owner!.GetWeaponKills());
        if (_shown == (level, kills))
            return;
        _shown = (level, kills);
        var ladder = Controller.Ladder;
        // The last weapon has no next one.
        SetShown(level + 1 < ladder.Length);
        if (!IsShown)
            return;
        _imageWeapon.Sprite = Controller.GetWeaponParameters(ladder[level + 1].IdFor(player.Team)).Sprites.Line;
        // Levels count from 0, so level 0 of 10 weapons reads 1 / 10.
        _fieldLevel.Text = $"{level + 1}";
        _countText.Text = $"/ {ladder.Length}";
        var markers = _markerPool.GetMany(ladder[level].Score);
        // Lights the markers from the end of the array. With 3 markers and 1 kill, index 2 is lit
        // and 1 and 0 are not.
        for (var i = 0; i < markers.Length; i++)
            markers[^(i + 1)].SetLit(i < kills);
    }
}
