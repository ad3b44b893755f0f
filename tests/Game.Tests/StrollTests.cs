/*
 * Plays the stroll through a level as a person would, with keys and clicks, and checks where the
 * walker and the camera end up. Loading takes several frames, so both tests step the client until
 * a Walker exists before they press anything.
 */
using Korvanth.Vashmere.Start;

namespace Korvanth.Tests.Game;

public class StrollTests
{
    [Fact]
    public void One_walks_jumps_and_looks_about_in_Saltgate()
    {
        using var client = new Client();
        Korvanth.Workshop.Recipes.Open();
        Stroll.Begin("Saltgate");
        while (client.Find<Walker>() == null)
            client.Step();
        var walker = client.Find<Walker>()!.Transform;
        var eye = Camera.Main!.Transform;
        client.Step(20);
        var start = walker.Position;

        client.Input.Press(Key.W);
        client.Step(60);
        client.Input.Release(Key.W);
        client.Step(20);
        // The dot product counts the way along the view, so drifting sideways does not help to
        // reach the range.
        Assert.InRange(Vector3.Dot(walker.Position - start, eye.Forward), 4.5f, 5.6f);

        client.Input.Tap(Key.Space);
        var highest = 0f;
        for (int i = 0; i < 60; i++)
        {
            client.Step();
            highest = MathF.Max(highest, walker.Position.Y);
        }
        // After 60 frames the walker stands again, so the difference is the height of the jump.
        Assert.InRange(highest - walker.Position.Y, 1.1f, 1.25f);
        Assert.Equal(walker.Position.Y + 1.62f, eye.Position.Y, 1);
    }

    [Fact]
    public void Escape_brings_a_menu_that_leads_to_another_level()
    {
        using var client = new Client();
        Korvanth.Workshop.Recipes.Open();
        Stroll.Begin("Saltgate");
        while (client.Find<Walker>() == null)
            client.Step();
        client.Step(5);
        client.Input.Tap(Key.Escape);
        client.Step(10);
        var menu = client.Find<PauseMenu>()!;
        Assert.True(menu.IsVisible && !Input.PointerCaptured);

        client.Input.Click(menu.GetComponentInChildren<LevelSelect>()!.Transform.Find("Right")!);
        client.Step(3);
        client.Input.Click(menu.Transform.Find("Card/Back")!);
        // A Walker exists in Saltgate too, so the new level must be loaded as well.
        while (!Scenes.IsLoaded("TargetYard") || client.Find<Walker>() == null)
            client.Step();
        // Changing the level must not leave a second Stroll behind.
        Assert.Single(Scenes.FindAll<Stroll>());
    }
}
