using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>One of the best players at the top of the screen, in modes without teams.</summary>
public sealed class PersonalLeaderBoardPlayerView : View
{
    [Field]
    private Image _iconImage = null!;

    /// <summary>The background in the colour of the player's team.</summary>
    [Field]
    private Panel _background = null!;

    [Field]
    private SceneObject _localMaker = null!;

    [Field]
    private IntegerText _scoreText = null!;

    [Field]
    private SceneObject _leaderMarker = null!;

    public void Refresh(PhotonPlayer player, Color teamColor, bool showScore, bool isLeader)
    {
        _iconImage.Sprite = AvatarManager.GetAvatar(player);
        (_background.Color, _background.Low) = (teamColor, null);
        _localMaker.SetActive(player.IsLocal);
        _leaderMarker.SetActive(isLeader);
        if (showScore)
            _scoreText.SetValue(player.GetScore());
        else
            _scoreText.Clear();
    }
}
