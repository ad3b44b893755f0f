using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>A player's name with their clan's tag beside it.</summary>
public sealed class PlayerNameText : View
{
    [Field]
    private Label _tagText = null!;

    [Field]
    private Label _nameText = null!;

    public void SetPlayer(PhotonPlayer player)
    {
        var tag = player.GetClanTag();
        var hasTag = !string.IsNullOrEmpty(tag);
        _tagText.Text = hasTag ? $"[{tag}]" : "";
        // Without a tag, the name moves to its place.
        _tagText.SceneObject.SetActive(hasTag);
        _nameText.Text = player.NickName;
    }
}
