namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>Shows how a round has changed the rating: a bar up or down and the number of players in both teams.</summary>
public sealed class FinalRankRoundItem : Component
{
    private const float MaxHeight = 62;
    private const float LeastMmr = 0.001f;
    private const float PlayerShare = 0.2f;

    [Field]
    private Graphic _positiveIndicator = null!;

    [Field]
    private Graphic _negativeIndicator = null!;

    [Field]
    private Image _playerTeamPlayersIndicator = null!;

    [Field]
    private Image _enemyTeamPlayersIndicator = null!;

    [Field]
    private AnimationEventExecute _animationEventExecute = null!;

    [Field]
    private Animator _animator = null!;

    private float _mmr;

    public Animator Animator => _animator;

    /// <summary>-1, 0 or 1.</summary>
    public int MmrSign => MathF.Abs(_mmr) <= LeastMmr ? 0 : Math.Sign(_mmr);

    /// <param name="scale">The largest change of all rounds. It has the full height.</param>
    public void SetMmr(float mmr, float scale)
    {
        _mmr = mmr;
        SetHeight(_positiveIndicator, MmrSign > 0 ? mmr / scale * MaxHeight : 0);
        SetHeight(_negativeIndicator, MmrSign < 0 ? -mmr / scale * MaxHeight : 0);
    }

    private static void SetHeight(Graphic bar, float height)
    {
        bar.Enabled = height > 0;
        bar.CanvasRect.SetHeight(height);
    }

    public void SetPlayerTeamPlayers(int count) => _playerTeamPlayersIndicator.Fill = count * PlayerShare;

    public void SetEnemyTeamPlayers(int count) => _enemyTeamPlayersIndicator.Fill = count * PlayerShare;

    public void Hide() => SceneObject.SetActive(false);

    /// <param name="action">Called with the round's change when its animation starts.</param>
    public void SetExecuteAction(Action<float>? action) => _animationEventExecute.ExecuteAction = () => action?.Invoke(_mmr);
}
