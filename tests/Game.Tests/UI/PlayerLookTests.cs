/*
 * Checks how a player's name and avatar are shown when the same component is filled more than
 * once. Each test clones a small screen, sets one value, then another, and reads the labels or the
 * texture after each step to see what was replaced, kept or cleared.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Tests.UI;

public class PlayerLookTests
{
    [Fact]
    public void The_tag_of_the_clan_comes_before_the_name()
    {
        using var client = GameContent.With(
            (
                "Test/Name",
                """
                <Object Name="Name">
                  <Vashmere.UI.PlayerNameText _clanTagText="#Tag" _nameText="#Who"/>
                  <Object Name="Tag"><Label/></Object>
                  <Object Name="Who"><Label/></Object>
                </Object>
                """
            )
        );
        var name = EngineObject.Clone(Assets.Load<SceneObject>("Test/Name")!).GetComponent<PlayerNameText>()!;
        // The labels come in the order of the markup, so index 0 is the tag and index 1 the name.
        var labels = name.GetComponentsInChildren<Label>();
        var player = new ZenkPlayer { Id = "1", Name = "Mira" };
        player.Attributes["CLAN_TAG"] = new("ABC");
        name.SetPlayer(player, showYou: true);
        // The attribute holds only ABC; the brackets and the space before the name are added for
        // display.
        Assert.Equal(("[ABC] ", "Mira", true), (labels[0].Text, labels[1].Text, labels[0].Enabled));
        player.Attributes.Clear();
        name.SetPlayer(player, showYou: false);
        Assert.Equal(("", "Mira", false), (labels[0].Text, labels[1].Text, labels[0].Enabled));
    }

    [Fact]
    public void A_new_avatar_reuses_the_texture()
    {
        using var client = GameContent.With();
        var image = EngineObject.Clone(Assets.Load<SceneObject>("UI/Avatar")!).GetComponentInChildren<AvatarImage>()!;
        var shown = image.GetComponent<RawImage>()!;
        image.SetAvatar(new ZenkAvatar("a", new Texture(3, 2).EncodePng()));
        var first = shown.Texture!;
        Assert.Equal((3, 2), (first.Width, first.Height));
        image.SetAvatar(new ZenkAvatar("b", new Texture(5, 4).EncodePng()));
        // The texture object stays and takes the size of the new image, so the reference kept in
        // first now reports a width of 5.
        Assert.Same(first, shown.Texture);
        Assert.Equal(5, first.Width);
        image.SetAvatar(null);
        Assert.Null(shown.Texture);
    }
}
