/*
 * Plays sixteen moments of gunfire in the Saltgate level and saves them as one contact sheet. Fire
 * places the camera at the level's view named match, then either lends it to the performer or,
 * with the word seen, sets it to watch him. From there time passes through the local Go, which
 * steps the performer first and then updates the crosshair view from his new state. The keys set
 * on the performer hold from one Go to the next, so the order of key changes and Go calls is the
 * script of the scene.
 */
using System.Globalization;
using Korvanth.Vashmere.Cameras;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Workshop.Levels;

namespace Korvanth.Tools;

/// <summary>Shows what a player sees while firing a gun: the muzzle flash, the recoil, bullet marks and the crosshair.</summary>
internal static class GunPictures
{
    private const int Columns = 4;
    private const int Rows = 4;
    private const float Frame = 1 / 60f;

    public static bool Fire(Studio studio, string[] words)
    {
        if (words.Length == 0)
            return false;
        Scenes.Load("Levels/Saltgate", additive: false);
        studio.Step();
        LevelPictures.LookFrom(studio.Camera, Assets.Load<Level>("Levels/Saltgate")!, "match");
        var (place, yaw) = (studio.Camera.Transform.Position, studio.Camera.Transform.EulerAngles.Y);

        var performer = new Performer(words[0]);
        performer.Player.Transform.Position = place - new Vector3(0, 1.6f, 0);
        var isSeen = words.Contains("seen");
        if (isSeen)
        {
            // The offset is turned by the view's yaw, so he stands 3.2 ahead of the camera and 0.6
            // to the side whichever way the view faces.
            performer.Player.Transform.Position += Vector3.Transform(new(0.6f, 0, 3.2f), Maths.Euler(0, yaw, 0));
            studio.Camera.Transform.LookAt(performer.Player.Transform.Position + new Vector3(0, 1.2f, 0));
            // 285 degrees is the same as 75 the other way, so he is seen mostly from the side.
            // This must come before Look is set from yaw.
            yaw += 285;
        }
        else
            performer.LendEyes(studio.Camera);
        studio.Camera.SceneObject.GetOrAdd<OcclusionCamera>();
        EffectsInitializer.InitializeAll(studio.Camera);
        studio.Camera.SceneObject.GetOrAdd<CameraScopeZoomer>().SetPlayer(performer.Player);
        var canvas = new SceneObject("Canvas", typeof(Canvas));
        var sight = EngineObject.Clone(Assets.Load<AimView>("Match/AimView")!, canvas.Transform);
        sight.ApplyCrosshairSettings(new CrosshairSettings());
        sight.SceneObject.SetActive(!isSeen);
        performer.Keys.Look = new(0, yaw);
        Go(1);

        // Aim is held for a single step and released, then 0.4 seconds (24 steps) pass before the
        // first shot.
        performer.Keys.Aim = words.Contains("aim");
        Go(Frame);
        performer.Keys.Aim = false;
        performer.Keys.MoveY = words.Contains("run") ? 1 : 0;
        Go(0.4f);

        performer.Keys.Fire = true;
        // Words that are no numbers count as 0, so the weapon's name and words such as aim don't
        // disturb the maximum.
        var number = words.Select(w => float.TryParse(w, CultureInfo.InvariantCulture, out var n) ? n : 0).Max();
        // The number is the length of the whole sheet in seconds. For 2 it is 120 frames over 16
        // pictures, 7.5, cut to 7 frames between pictures. The default 0.27 gives 1, and Max keeps
        // very short times from giving 0.
        var framesBetween = Math.Max(1, (int)((number > 0 ? number : 0.27f) / Frame / Columns / Rows));
        var sheet = new ContactSheet(Columns, Rows, 640, 360);
        for (var i = 0; i < Columns * Rows; i++)
        {
            Go(Frame * framesBetween);
            if (!sheet.Take(i % Columns, i / Columns))
                return false;
        }
        return sheet.Save($"fire-{string.Join('-', words)}");

        void Go(float seconds)
        {
            // Stopping half a frame early keeps rounding errors in the sum from adding a step:
            // Go(Frame) makes exactly one.
            for (var time = 0f; time < seconds - Frame / 2; time += Frame)
            {
                performer.Step(Frame);
                sight.UpdateView(performer.Player);
            }
        }
    }
}
