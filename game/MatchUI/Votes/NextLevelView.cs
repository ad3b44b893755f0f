using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>A level in the vote with a mark for each vote.</summary>
public sealed class NextLevelView : View
{
    private const float LoserAlpha = 0.4f;

    [Field]
    private RawImage _previewImage = null!;

    [Field]
    private Label _levelNameText = null!;

    /// <summary>Marks the player's own vote.</summary>
    [Field]
    private SceneObject _localPlayerVoteIndicator = null!;

    /// <summary>The marks. As many are visible as there are votes.</summary>
    [Field]
    private SceneObject[] _marks = [];

    /// <summary>The key for this level.</summary>
    [Field]
    private Label _keyText = null!;

    [Field]
    private Button _voteButton = null!;

    public Action? OnClick { get; set; }

    protected override void OnCreated() => _voteButton.Clicked += () => OnClick?.Invoke();

    /// <param name="number">The number of the level, starting with 1.</param>
    public void Init(LevelDefinition level, int number)
    {
        _keyText.Text = $"{number}";
        _previewImage.Texture = level.FullScreenImage != null ? level.FullScreenImage : level.Schema.Texture;
        _levelNameText.Text = level.DisplayName;
        SceneObject.GetOrAdd<CanvasGroup>().Alpha = 1;
        SetLocalPlayerVote(false);
        SetVoteCount(0);
        _voteButton.SceneObject.SetActive(true);
    }

    public void SetLocalPlayerVote(bool isIt) => _localPlayerVoteIndicator.SetActive(isIt);

    public void HideButton() => _voteButton.SceneObject.SetActive(false);

    public void SetVoteCount(int count)
    {
        for (var i = 0; i < _marks.Length; i++)
            _marks[i].SetActive(i < count);
    }

    public void SetOutcome(bool hasWon)
    {
        SceneObject.GetOrAdd<CanvasGroup>().Alpha = hasWon ? 1 : LoserAlpha;
        HideButton();
    }
}
