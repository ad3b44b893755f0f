/*
 * Runs the animation scene and judges it by the position of left hand bones. A single hand has to
 * reach its mark, and the crowd has to move after a click on Reload with two different layer
 * settings.
 */
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Tools;

public sealed class AnimatorSceneTests
{
    [Fact]
    public void A_hand_follows_its_target_and_a_click_animates_everybody()
    {
        using var client = new Client();
        Recipes.Open();
        Scenes.Load("AnimatorPerformance", additive: false);
        client.Step(60);
        var (mark, hand) = (SceneObject.Find("Mark")!.Transform, Hand("Reacher"));
        Assert.True(Vector3.Distance(mark.Position, hand.Position) < 0.1f, $"{hand.Position} instead of {mark.Position}");

        foreach (var layers in (string[])["Two", "Three"])
        {
            Click(layers);
            client.Step(30);
            // Taken after 30 frames, so that the change of layers has settled and the movement
            // measured below comes from Reload.
            var before = Hand("Crowd").Position;
            Click("Reload");
            client.Step(50);
            Assert.True(Vector3.Distance(before, Hand("Crowd").Position) > 0.03f, layers);
        }

        static Transform Hand(string of) =>
            SceneObject.Find(of)!.GetComponentsInChildren<Transform>().First(bone => bone.Name == "BipBase L Hand");

        // The two extra frames let the scene react before the test goes on.
        void Click(string button)
        {
            client.Input.Click(SceneObject.Find("Canvas")!.Transform.Find("Deeds/" + button)!);
            client.Step(2);
        }
    }
}
