namespace Korvanth.Vashmere.Main.Matches;

/// <summary>One star of a rating. Its object is named after its number, such as "Star 3".</summary>
public sealed class StarSelect : Component, IPointerClick
{
    [Field]
    private Image _star = null!;

    [Field]
    private Color _nonChooseColor = new(1, 1, 1, 0.27f);

    [Field]
    private Color _chooseColor = new(1, 0.75f, 0.36f, 1);

    private int _index;

    /// <summary>Receives the star's index, from 0.</summary>
    public Action<int>? Selected { get; set; }

    public void Initialize() => _index = int.Parse(Name.Split(' ')[1]) - 1;

    public void SetChosen(bool isChosen) => _star.Color = isChosen ? _chooseColor : _nonChooseColor;

    public void OnPointerClick(PointerEvent e)
    {
        SoundManager.Instance.PlayClick();
        Selected?.Invoke(_index);
    }
}
