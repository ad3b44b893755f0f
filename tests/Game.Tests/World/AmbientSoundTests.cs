/*
 * Checks that an ambient sound made of several boxes starts once when the player enters and ends
 * when he leaves the last of them. The test builds a tagged tree of boxes, calls Setup, attaches a
 * trigger to a player and moves him along x. Stand returns the sound moments that a single move
 * caused.
 */
using Korvanth.Vashmere.Sound.Ambient;

namespace Korvanth.Vashmere.Tests.World;

public sealed class AmbientSoundTests
{
    [Fact]
    public void An_ambient_sound_plays_while_the_player_is_in_one_of_its_boxes()
    {
        using var client = new Client();
        Audio.LoadBank("World");
        var level = new SceneObject("AmbientSound") { Tag = "AmbientType/LevelDefault" };
        var clock = new SceneObject("Clock") { Tag = "AmbientType/Clock" };
        clock.Transform.SetParent(level.Transform, keepWorld: false);
        // Each box is 4 wide, so they cover -2 to 2 and 1 to 5 and overlap between 1 and 2.
        foreach (var x in (float[])[0, 3])
        {
            var box = new SceneObject("Box", typeof(BoxCollider));
            box.Transform.SetParent(clock.Transform, keepWorld: false);
            box.Transform.Position = new(x, 0, 0);
            box.GetComponent<BoxCollider>()!.Size = new(4, 4, 4);
        }
        // Setup is given no arguments, so the tagged objects have to be in the scene before it
        // runs.
        AmbientSound.Setup();
        var player = new SceneObject("Player", typeof(CharacterCapsule));
        player.Transform.Position = new(-10, 0, 0);
        var listener = AmbientSoundTrigger.Create(player.GetComponent<CharacterCapsule>()!);

        // Inside, the moves to 1.5, 3 and back to 0 change boxes without a new start. Leaving
        // shows up as a parameter change, not as another start.
        string[] heard = [.. ((float[])[-10, 0, 1.5f, 3, 0, 10]).Select(Stand)];
        Assert.Equal(["", "Start", "", "", "", "Parameter"], heard);
        Assert.Equal("Start", Stand(3));
        // Switching the listener off inside a box has to end the sound just as walking out does.
        listener.SceneObject.SetActive(false);
        Assert.Equal("Parameter", Stand(3));

        string Stand(float x)
        {
            player.Transform.Position = new(x, 0, 0);
            // Remembers the length of the trace, so that sounds from earlier moves are not counted
            // again.
            var before = Audio.Trace.Count;
            client.Step(10);
            var own = Audio.Trace.Skip(before).Where(sound => sound.Path == "event:/Ambience/Clock");
            return string.Join(
                ' ',
                own.Select(sound => sound.Moment).Where(moment => moment is AudioMoment.Start or AudioMoment.Parameter)
            );
        }
    }
}
