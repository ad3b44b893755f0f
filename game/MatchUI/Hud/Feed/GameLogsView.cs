using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows when players join and leave, and chat messages.</summary>
public sealed class GameLogsView : FeedView<Label>
{
    private const float WideScreen = 1.8f;

    /// <summary>The free space beside the text and the width at which it is cut, in canvas units.</summary>
    private const float Margin = 10;
    private const float LongestLine = 720;

    [Field]
    private Color _ctColor;

    [Field]
    private Color _trColor;

    [Field]
    private Color _textColor;

    /// <summary>The colour of system messages.</summary>
    [Field]
    private Color _banColor;

    /// <summary>Wide screens have fewer lines to leave room for the touch controls.</summary>
    protected override int PoolSize => MainCamera.Instance.Camera.Aspect > WideScreen ? 3 : 5;

    /// <param name="format">The message with {0} for the player's name.</param>
    public void AddPlayerMessage(PhotonPlayer player, string format) =>
        Write(TextUtils.WrapText(TextUtils.Format(format, WrapName(player)), _textColor));

    public void AddBanMessage(PhotonPlayer player, string message) =>
        Write(WrapName(player) + TextUtils.WrapText(" : ", _banColor) + TextUtils.WrapText(message, _banColor));

    /// <param name="player">Null for system messages.</param>
    public void AddChatMessage(PhotonPlayer? player, string message, bool toAll) =>
        Write(
            TextUtils
                .GetChatMessage(
                    player == null ? "" : TextUtils.CleanText(player.NickName),
                    message,
                    ColorOf(player),
                    _textColor,
                    toAll,
                    isSystemMessage: player == null
                )
                .TrimEnd()
        );

    private void Write(string text)
    {
        var line = Push();
        line.Text = text;
        line.CanvasRect.SetWidth(Math.Min(LongestLine, line.PreferredSize.X + 2 * Margin));
    }

    private string WrapName(PhotonPlayer player) => TextUtils.WrapText(TextUtils.CleanText(player.NickName), ColorOf(player));

    private Color ColorOf(PhotonPlayer? player) =>
        player?.GetTeam() switch
        {
            null => _banColor,
            Team.Ct => _ctColor,
            Team.Tr => _trColor,
            _ => _textColor,
        };
}
