/*
 * Shows the title, description, points and progress of one mission. SetMission comes first,
 * because the bar needs its target; SetPoints then updates the count until MissionCompeted freezes
 * it. Clicks are only passed on to OnClick.
 */
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows the mission that the player follows. A click shows its description.</summary>
public sealed class GameMissionView : View, IPointerClick
{
    private static readonly int _pointsUpdated = Animator.Hash("points_updated");
    private static readonly int _missionCompleted = Animator.Hash("mission_completed");

    [Field]
    private Animator _animator = null!;

    [Field]
    private Label _titleText = null!;

    /// <summary>The description. It is also shown without a click, because players cannot click during a fight.</summary>
    [Field]
    private Label _descriptionText = null!;

    [Field]
    private Label _pointsText = null!;

    [Field]
    private Label _targetPointsText = null!;

    [Field]
    private Image _progressImage = null!;

    [Field]
    private SceneObject _completedMarker = null!;

    private bool _completed;
    private int _targetPoints;
    private int _currentPoint;

    public Action? OnClick { get; set; }

    public void SetMission(GameMission mission)
    {
        // Restores the normal title, which MissionCompeted replaces.
        _titleText.Text = Texts.Get("Missions/Mission");
        (_targetPoints, _currentPoint, _completed) = (mission.TargetPoints, mission.CurrentPoints, false);
        _descriptionText.Text = mission.Description;
        _targetPointsText.Text = _targetPoints.ToString();
        _completedMarker.SetActive(false);
        // Called directly, because SetPoints would return early: _currentPoint already holds the
        // new value.
        UpdatePoints();
    }

    public void SetPoints(int points)
    {
        // Points that arrive after completion are ignored, and an unchanged count does not trigger
        // the animation again.
        if (_completed || points == _currentPoint)
            return;
        _currentPoint = points;
        UpdatePoints();
    }

    private void UpdatePoints()
    {
        _pointsText.Text = _currentPoint.ToString();
        // The cast prevents an integer division: 3 of 12 points fill 0.25 of the bar, not 0.
        _progressImage.Fill = _currentPoint / (float)_targetPoints;
        _animator.SetTrigger(_pointsUpdated);
    }

    public void MissionCompeted()
    {
        _titleText.Text = Texts.Get("Missions/MissionCompleted");
        _animator.SetTrigger(_missionCompleted);
        _completedMarker.SetActive(true);
        // Blocks SetPoints until the next SetMission clears it.
        _completed = true;
        SoundManager.Instance.PlayMissionCompleted();
    }

    public void OnPointerClick(PointerEvent e) => OnClick?.Invoke();
}
