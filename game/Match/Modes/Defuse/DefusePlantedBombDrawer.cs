using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>
/// Shows the planted bomb on the radar. It blinks with each beep. Guards see it after one of them has found it.
/// </summary>
public sealed class DefusePlantedBombDrawer : IRadarObjectDrawer
{
    [Field]
    private Sprite _bombSprite = null!;

    [Field]
    private Color _color = Color.White;

    [Field]
    private float _animationDuration = 1;

    [Field]
    private Curve _animationCurve = Curve.One;

    private bool _isVisible;
    private float _time;

    public string ObjectName => "Bomb";

    /// <summary>Hides the bomb for the next round.</summary>
    public void Hide() => _isVisible = false;

    public void RestartAnimation() => _time = Time.Now;

    public bool ShouldShow(PlayerController player, bool spotted)
    {
        _isVisible |= spotted;
        return RadarObserver.GetTeam(player) switch
        {
            Team.Tr => true,
            Team.Ct => _isVisible,
            _ => false,
        };
    }

    public Sprite GetSprite(PlayerController player, bool spotted) => _bombSprite;

    public Color GetColor(PlayerController player, bool spotted) => _color;

    public float GetAlpha(PlayerController player, bool spotted) =>
        _animationCurve.Evaluate(Math.Min(Time.Now - _time, _animationDuration) / _animationDuration);
}

internal static class RadarObserver
{
    /// <summary>The team of the watched player, or the local player's team if nobody is watched.</summary>
    public static Team GetTeam(PlayerController? player) => player != null ? player.Team : PhotonNetwork.player.GetTeam();
}
