using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Matches;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>A finished match in a list: its map, its date, and how it ended for one of the teams.</summary>
public abstract class MatchRowView : View
{
    [Field]
    private RawImage _levelMask = null!;

    [Field]
    private Label _levelName = null!;

    [Field]
    private Label _score1Text = null!;

    [Field]
    private Label _score2Text = null!;

    [Field]
    private Label _winText = null!;

    [Field]
    private Label _mmrText = null!;

    [Field]
    private Label _dateText = null!;

    [Field]
    private Color _ctColor;

    [Field]
    private Color _trColor;

    [Field]
    private Color _winPositiveColor;

    [Field]
    private Color _winNegativeColor;

    [Field]
    private Color _mmrPositiveColor;

    [Field]
    private Color _mmrNegativeColor;

    /// <param name="team">The team for which the match is shown as a win or a defeat.</param>
    /// <param name="rank">Negative if the match did not count for the rating.</param>
    protected void Show(ZenkMatch match, Team team, int rank, int deltaMmr)
    {
        var isCt = team == Team.Ct;
        _levelName.Text = match.GetLevelTitle();
        _levelMask.Texture = LevelResourceManager.Instance.GetFullScreenImage(match.GetLevelName());
        Write(_score1Text, match.GetTeamScore(isCt ? Team.Ct : Team.Tr).ToString(), isCt ? _ctColor : _trColor);
        Write(_score2Text, match.GetTeamScore(isCt ? Team.Tr : Team.Ct).ToString(), isCt ? _trColor : _ctColor);
        var isWon = team == match.GetWinTeam();
        Write(_winText, Texts.Get(isWon ? "Matches/Win" : "Matches/Defeat"), isWon ? _winPositiveColor : _winNegativeColor);
        _mmrText.Enabled = rank >= 0;
        var sign =
            deltaMmr > 0 ? "+"
            : deltaMmr < 0 ? "-"
            : "";
        Write(_mmrText, $"MMR: {sign}{Math.Abs(deltaMmr)}", deltaMmr < 0 ? _mmrNegativeColor : _mmrPositiveColor);
        _dateText.Text = TimeUtils.FormatDateTime(match.FinishTime);
    }

    private static void Write(Label label, string text, Color color) => (label.Text, label.Color) = (text, color);

    protected virtual void Clear()
    {
        _levelMask.Texture = null;
        foreach (var label in (Label[])[_levelName, _score1Text, _score2Text, _winText, _mmrText, _dateText])
            label.Text = "";
    }
}
