/*
 * Checks cameras, materials, textures, particles, baked light and the choice of quality. Many
 * tests build a small scene with Eye, Square and Plain, then let Middle step the client, save a
 * picture and name the colour of one pixel, so positions and sizes are chosen for what must lie at
 * that pixel. Others compare numbers, bytes or pixels read back directly. The quality tests feed
 * frame times to a QualityPicker and read the result from the static Quality. Where a test uses a
 * Client, it creates it first, so that scene objects and settings belong to that client.
 */
using Korvanth.Engine.Drawing;
using Korvanth.Engine.Geometry;
using Korvanth.Engine.Lighting;

namespace Korvanth.Tests.Engine;

public class DrawingTests
{
    private const int Size = 64;

    private static Camera Eye(int depth = 0, ClearMode clear = ClearMode.Color)
    {
        // With a field of view of 90 degrees, the view reaches as far up and down as the distance:
        // at distance 2 it spans from -2 to 2. The positions in the tests rely on this. Cameras
        // with a higher depth draw later, over the lower ones.
        var eye = new SceneObject($"Eye{depth}") { Tag = depth == 0 ? "MainCamera" : "" }.AddComponent<Camera>();
        (eye.Clear, eye.FieldOfView, eye.Depth) = (clear, 90, depth);
        return eye;
    }

    /// <summary>A square that faces -z. The camera is at the origin.</summary>
    private static MeshRenderer Square(Vector3 at, float size, Material material)
    {
        var square = new SceneObject("Square").AddComponent<MeshRenderer>();
        // Seen from -z, the corners run from bottom left to top left to top right, which is
        // clockwise and therefore the front. The square has side 1, so the scale set below is its
        // size.
        square.Mesh = new()
        {
            Vertices = [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)],
            Triangles = [0, 1, 2, 0, 2, 3],
            Uvs = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
        };
        (square.Material, square.Transform.Position, square.Transform.LocalScale) = (material, at, new(size));
        return square;
    }

    private static Material Plain(string color) => new(Shader.Unlit) { Color = Color.Parse(color) };

    /// <summary>The colour in the middle of the client's picture, or of a single camera's picture.</summary>
    private static string Middle(Client client, Camera? camera = null, float x = 0.5f, float y = 0.5f)
    {
        // A step comes first, so changes made since the last picture take effect. x and y run from
        // 0 to just below 1, with y = 0 in the bottom row.
        var file = Path.Combine(client.App.DataFolder, "picture.png");
        client.Step();
        Assert.True(camera == null ? client.SavePicture(file) : client.SavePicture(file, camera, Size, Size), "nothing could be drawn");
        var picture = new Texture(1, 1);
        Assert.True(picture.Decode(File.ReadAllBytes(file)));
        var color = picture.GetPixels()[(int)(y * picture.Height) * picture.Width + (int)(x * picture.Width)];
        // A channel counts when it is above one half. White gives "red green blue", and a dark
        // pixel gives "".
        return ((color.R > 0.5f ? "red " : "") + (color.G > 0.5f ? "green " : "") + (color.B > 0.5f ? "blue" : "")).Trim();
    }

    [PictureFact]
    public void The_weapon_in_hand_never_enters_a_wall()
    {
        using var client = new Client();
        var (eye, hands) = (Eye(), Eye(1, ClearMode.Depth));
        (eye.Mask, hands.Mask) = (~(1 << 8), 1 << 8);
        // The wall is nearer (0.3) than the weapon (0.8). Green can only win because the second
        // camera clears the depth before it draws layer 8, which the first one leaves out.
        Square(new(0, 0, 0.3f), 2, Plain("#FF0000"));
        var weapon = Square(new(0, 0, 0.8f), 0.5f, Plain("#00FF00"));
        weapon.SceneObject.Layer = 8;
        Assert.Equal("green", Middle(client));
        // The weapon covers less than a third of the view's height and width, so the wall shows at
        // the left edge.
        Assert.Equal("red", Middle(client, x: 0.02f));
    }

    [PictureFact]
    public void A_camera_with_a_background_covers_lower_ones()
    {
        using var client = new Client();
        var (_, watcher) = (Eye(), Eye(1));
        // From here the red square lies behind the watcher, and only the first camera sees it. It
        // must vanish, since the second camera clears the colour too.
        watcher.Transform.Position = new(0, 0, 5);
        Square(new(0, 0, 1), 1, Plain("#FF0000"));
        Square(new(0, 0, 8), 2, Plain("#00FF00"));
        Assert.Equal("green", Middle(client));
    }

    [PictureFact]
    public void A_moving_person_in_front_of_a_blurred_view_leaves_no_trace()
    {
        using var client = new Client();
        var (far, near) = (Eye(), Eye(1, ClearMode.Depth));
        (far.IsOutOfFocus, far.Near, near.Far) = (true, 5, 5);
        // The far camera begins where the near one ends, at 5. The person at distance 2 is
        // therefore drawn only by the near one and must not get into the blurred picture.
        far.Background = Color.Parse("#0000FF");
        var actor = Square(new(0, 0, 2), 1, Plain("#FF0000"));
        Assert.Equal("red", Middle(client));
        actor.Transform.Position = new(1.5f, 0, 2);
        Assert.Equal("blue", Middle(client));
        // At distance 2 a view of 1280 by 720 reaches 3.56 to each side. The person at 1.5
        // therefore appears at 0.5 + 1.5 / 3.56 / 2 = 0.71.
        Assert.Equal("red", Middle(client, x: 0.71f));
    }

    [PictureFact]
    public void An_inspected_item_lies_between_two_canvases()
    {
        using var client = new Client();
        var item = Eye(5, ClearMode.Depth);
        // The camera draws after the canvases up to order 10 and before the one of order 11.
        item.AfterCanvases = 10;
        Square(new(0, 0, 1), 1, Plain("#00FF00"));
        var (low, high) = (Cover("#FF0000", 10), Cover("#0000FF", 11));
        high.SetActive(false);
        Assert.Equal("green", Middle(client));
        // The square covers just the middle, so the lower canvas is still visible at the edge.
        Assert.Equal("red", Middle(client, x: 0.01f));
        high.SetActive(true);
        Assert.Equal("blue", Middle(client));

        static SceneObject Cover(string color, int order)
        {
            var canvas = new SceneObject("Canvas", typeof(Canvas));
            canvas.GetComponent<Canvas>()!.Order = order;
            var panel = new SceneObject("Panel", typeof(Panel));
            panel.Transform.SetParent(canvas.Transform, false);
            // Anchors at 0 and 1 with no extra size stretch the panel over the whole canvas.
            var rect = panel.GetComponent<CanvasRect>()!;
            (rect.AnchorMin, rect.AnchorMax, rect.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
            panel.GetComponent<Panel>()!.Color = Color.Parse(color);
            return canvas;
        }
    }

    [Fact]
    public void Points_behind_the_camera_are_mirrored()
    {
        using var client = new Client();
        var eye = Eye();
        eye.Aspect = 1;
        eye.Transform.EulerAngles = new(0, 90, 0);
        // The camera looks along +x, with -z on its right. The point is 2 ahead, 1 to the right
        // and 1 up; 1 / 2 is half of the way from the middle to the edge, hence 0.75. Z is the
        // distance ahead.
        var ahead = eye.WorldToViewport(new(2, 1, -1));
        Assert.Equal((0.75f, 0.75f, 2f), (Round(ahead.X), Round(ahead.Y), Round(ahead.Z)));
        // The distance is now -2, and dividing by it flips both offsets from 0.75 to 0.25. A
        // caller must look at the sign of Z before it uses X and Y.
        var behind = eye.WorldToViewport(new(-2, 1, -1));
        Assert.Equal((0.25f, 0.25f, -2f), (Round(behind.X), Round(behind.Y), Round(behind.Z)));
        Assert.True(Vector3.Distance(new(2, 1, -1), eye.ViewportToWorld(ahead)) < 1e-4f);
        var (_, direction) = eye.ViewportToRay(new(0.75f, 0.75f));
        Assert.True(Maths.Angle(direction, new(2, 1, -1)) < 0.01f);
        Assert.True(new Box(new(5, 0, 0), Vector3.One).Touches(eye.Planes));
        Assert.False(new Box(new(-5, 0, 0), Vector3.One).Touches(eye.Planes));

        static float Round(float v) => MathF.Round(v, 4);
    }

    [PictureFact]
    public void Materials_are_shared_but_overrides_are_not()
    {
        using var client = new Client();
        var (eye, material) = (Eye(), Plain("#FF0000"));
        var left = Square(new(-1, 0, 2), 1.5f, material);
        Square(new(1, 0, 2), 1.5f, material);
        left.SetOverride("_Color", Color.Parse("#0000FF"));
        // Changed after the override was set: the right square turns green with the shared
        // material, while the left one keeps its own blue.
        material.Color = Color.Parse("#00FF00");
        Assert.Equal("blue", Middle(client, eye, 0.25f));
        Assert.Equal("green", Middle(client, eye, 0.75f));
        // The copy takes over the shader, and its new colour does not reach the material it came
        // from.
        var copy = new Material(material) { Color = Color.White };
        Assert.Equal((Shader.Unlit, Color.Parse("#00FF00")), (copy.Shader, material.Color));
    }

    [PictureFact]
    public void The_first_picture_with_a_changed_texture_is_like_the_next()
    {
        using var client = new Client();
        Quality.Level = QualityLevel.High;
        Eye();
        var skin = new Texture(4, 4);
        Square(new(0, 0, 1), 1, new(Shader.Pbr) { MainTexture = skin });
        client.Step();
        // The old texture has to be drawn once, so that the change below replaces something
        // already in use.
        Draw();
        skin.SetPixels([.. Enumerable.Repeat(Color.Clear, 16)]);
        skin.Apply();
        // Compares whole files byte by byte. Draw does not step the client, so nothing but a late
        // update of the texture could make the two pictures differ.
        Assert.Equal(Draw(), Draw());

        byte[] Draw()
        {
            var file = Path.Combine(client.App.DataFolder, "picture.png");
            client.SavePicture(file);
            return File.ReadAllBytes(file);
        }
    }

    [PictureFact]
    public void Front_faces_are_clockwise_and_changed_meshes_are_drawn()
    {
        using var client = new Client();
        var eye = Eye();
        var square = Square(new(0, 0, 1), 1, Plain("#FF0000"));
        Assert.Equal("red", Middle(client, eye));
        // The same two triangles with the opposite winding now show their back to the camera,
        // which is not drawn.
        square.Mesh!.Triangles = [0, 2, 1, 0, 3, 2];
        Assert.Equal("", Middle(client, eye));
        // Bounds set by hand must outlast new vertices. The doubled square would only measure 2,
        // not 8.
        square.Mesh.Bounds = new(Vector3.Zero, new(8));
        square.Mesh.Vertices = [.. square.Mesh.Vertices.Select(v => v * 2)];
        Assert.Equal(new Vector3(8), square.Mesh.Bounds.Size);
        Assert.Equal(new(0, 0, 1), square.Bounds.Center);
    }

    [Fact]
    public void Damaged_pictures_are_refused_and_valid_ones_are_read()
    {
        using var client = new Client();
        var picture = new Texture(3, 2);
        // The alpha of 0.2 is 51 / 255, so the picture passes through 8 bits per channel unchanged
        // and can be compared exactly.
        picture.SetPixels([Color.Black, Color.White, Color.Black, new(1, 0, 0), new(0, 1, 0), new(0, 0, 1, 0.2f)]);
        var png = picture.EncodePng();
        var read = new Texture(1, 1);
        // The second argument is the longest side allowed, and a side of just that length is still
        // accepted.
        Assert.True(read.Decode(png, 3));
        Assert.Equal(picture.GetPixels(), read.GetPixels());

        var wide = new Texture(40, 16);
        // The first 320 pixels are the 8 lower rows of 40. JPEG is lossy, so the colour is checked
        // with a tolerance below.
        wide.SetPixels([.. Enumerable.Range(0, 640).Select(i => i < 320 ? new Color(1, 0, 0) : new Color(0, 0, 1))]);
        var jpeg = wide.EncodeJpeg(95);
        Assert.True(read.Decode(jpeg, 40));
        Assert.Equal((40, 16), (read.Width, read.Height));
        Assert.True(read.GetPixels()[0] is { R: > 0.9f, B: < 0.1f }, "the bottom row comes first");

        Assert.False(read.Decode(png, 2), "longer than allowed");
        Assert.False(read.Decode(jpeg, 39), "longer than allowed");
        Assert.False(read.Decode("GIF89a"u8.ToArray()));
        Assert.False(read.Decode([]));
        // A refused file leaves the texture as the last successful Decode made it.
        Assert.Equal((40, 16), (read.Width, read.Height));
        // A PNG file ends with a chunk of 12 bytes that holds no pixels. The loop stops before the
        // cut gets that close to the end, so each refusal is about missing picture data or its
        // checksum.
        for (int length = 0; length < png.Length - 14; length++)
            Assert.False(read.Decode(png[..length]), $"cut off after {length} of {png.Length} bytes");
        // A part of a JPEG file can show a part of the picture, but must not throw.
        for (int i = 0; i < jpeg.Length; i += 5)
        {
            read.Decode(jpeg[..i]);
            var spoilt = (byte[])jpeg.Clone();
            // Flips four bits of one byte in a fresh copy. A spoilt header may claim a huge size,
            // which the limit of 100 keeps from being decoded.
            spoilt[i] ^= 0x55;
            read.Decode(spoilt, 100);
        }
    }

    /// <summary>A small file with thousands of scans would stop the game for seconds.</summary>
    [Fact]
    public void Pictures_with_too_many_scans_are_refused()
    {
        using var client = new Client();
        var read = new Texture(1, 1);
        Assert.True(read.Decode(Make(scans: 20)));
        Assert.False(read.Decode(Make(scans: 5000)));

        // A progressive JPEG file of 8 by 8 grey pixels. All codes are a single bit, and every scan after the first one changes nothing.
        static byte[] Make(int scans)
        {
            byte[] codes = [1, .. new byte[16]];
            byte[] head =
            [
                .. (byte[])[0xFF, 0xD8, 0xFF, 0xDB, 0, 67, 0, .. Enumerable.Repeat((byte)1, 64)],
                .. (byte[])[0xFF, 0xC2, 0, 11, 8, 0, 8, 0, 8, 1, 1, 0x11, 0],
                .. (byte[])[0xFF, 0xC4, 0, 38, 0x00, .. codes, 0x10, .. codes],
                .. (byte[])[0xFF, 0xDA, 0, 8, 1, 1, 0, 0, 0, 0, 0x7F],
            ];
            byte[] scan = [0xFF, 0xDA, 0, 8, 1, 1, 0, 1, 63, 0, 0x7F];
            // The head already holds the first scan, so one fewer is appended: 20 scans mean 19
            // copies.
            return [.. head, .. Enumerable.Repeat(scan, scans - 1).SelectMany(bytes => bytes), 0xFF, 0xD9];
        }
    }

    [PictureFact]
    public void A_camera_can_draw_into_a_texture()
    {
        using var client = new Client();
        var eye = Eye();
        // Depth -1 makes this camera draw before the other, so its texture is ready when the
        // second square shows it. The masks keep each camera from seeing the other's square.
        var mirror = Eye(-1);
        (mirror.Mask, eye.Mask) = (1 << 9, 1);
        mirror.Target = RenderTarget.Get(32, 32, true);
        var halves = Square(
            new(0, 0, 1),
            2,
            new(Shader.Unlit)
            {
                MainTexture = new Texture(1, 2, [0, 0, 255, 255, 0, 255, 0, 255]) { HasMipmaps = false, Repeats = false },
            }
        );
        halves.SceneObject.Layer = 9;
        Square(new(0, 0, 1), 2, new(Shader.Unlit) { MainTexture = mirror.Target });
        Assert.Equal("green", Middle(client, y: 0.9f));
        Assert.Equal("blue", Middle(client, y: 0.1f));

        var (small, read) = (RenderTarget.Get(8, 8, false), new Texture(8, 8));
        // By the time this camera begins, the lower one has filled its target, so the copy into
        // the small target has this frame's picture.
        eye.BeforeRender += () =>
        {
            Graphics.Draw(mirror.Target, small);
            small.ReadPixels(read);
        };
        // Called for the drawing alone, which triggers the handler above; the colour does not
        // matter.
        Middle(client);
        Assert.True(read.GetPixels()[0].B > 0.9f && read.GetPixels()[^1].G > 0.9f);
    }

    [Fact]
    public void An_effect_ends_with_its_last_particle()
    {
        using var client = new Client();
        var fire = new SceneObject("Fire").AddComponent<ParticleEffect>();
        var smoke = new SceneObject("Smoke").AddComponent<ParticleEffect>();
        smoke.Transform.SetParent(fire.Transform, false);
        foreach (var effect in new[] { fire, smoke })
            (effect.Loops, effect.Burst, effect.Rate, effect.Life) = (true, 0, 60, new(0.5f));
        // Playing and stopping the parent must also reach the child, since smoke is never told
        // directly.
        Assert.False(fire.IsPlaying);
        fire.Play();
        client.Step(30);
        Assert.True(fire.IsPlaying && smoke.IsPlaying);
        fire.Stop();
        // Particles live 0.5 seconds, which is 30 frames. After 20 frames the last ones still fly,
        // and after 40 they are gone.
        client.Step(20);
        Assert.True(fire.IsPlaying && smoke.IsPlaying, "what flies finishes");
        client.Step(20);
        Assert.False(fire.IsPlaying || smoke.IsPlaying);
    }

    [PictureFact]
    public void Particles_can_be_placed_and_rotated_by_code()
    {
        using var client = new Client();
        var eye = Eye();
        var spots = new SceneObject("Spots").AddComponent<ParticleEffect>();
        spots.Material = new(Shader.Particle) { MainTexture = new Texture(1, 1, [255, 255, 255, 255]) { HasMipmaps = false } };
        // The second particle is nearer and white but has size 0, so it must not cover the red
        // one.
        spots.SetParticles([
            new(new(0, 0, 1), Vector3.Zero, 1, Color.Parse("#FF0000")),
            new(new(0, 0, 0.9f), Vector3.Zero, 0, Color.White),
        ]);
        Assert.Equal("red", Middle(client, eye));
        // Turned by 90 degrees, the particle is seen edge on. The check at 0.6 lies within its
        // former width but beside the thin line that may remain in the middle.
        spots.SetParticles([new(new(0, 0, 1), new(0, 90, 0), 1, Color.Parse("#FF0000"))]);
        Assert.Equal("", Middle(client, eye, 0.6f));
    }

    [Fact]
    public void A_flag_hangs_from_its_pole_and_blows_in_the_wind()
    {
        using var client = new Client();
        var flag = new SceneObject("Flag").AddComponent<MeshRenderer>();
        // A grid of 5 by 5 points, 0.8 wide and 0.6 high. Point 20 is the upper corner at the pole
        // and point 24 the free upper corner.
        var corners = Enumerable.Range(0, 25).Select(i => new Vector3(0.1f + i % 5 * 0.2f, i / 5 * 0.15f, 0)).ToArray();
        flag.Mesh = new()
        {
            Vertices = corners,
            Triangles = [.. Enumerable.Range(0, 20).Where(i => i % 5 < 4).SelectMany(i => new[] { i, i + 5, i + 6, i, i + 6, i + 1 })],
        };
        var cloth = flag.AddComponent<Cloth>();
        for (int i = 0; i < 100; i++)
            cloth.Advance(Time.Step);
        var hanging = flag.Mesh.Vertices;
        Assert.Equal(0, Vector3.Distance(corners[20], hanging[20]), 3);
        Assert.True(hanging[24].Y < 0.2f, $"its free corner is still {hanging[24].Y} m high");
        // The pull along z stands for wind; it must carry the free corner more than 0.4 out of the
        // flag's plane.
        cloth.SteadyAcceleration = new(0, 0, 30);
        for (int i = 0; i < 100; i++)
            cloth.Advance(Time.Step);
        Assert.True(flag.Mesh.Vertices[24].Z > 0.4f);
    }

    [PictureFact]
    public void Trails_and_flares_appear_and_disappear()
    {
        using var client = new Client();
        var eye = Eye();
        var comet = new SceneObject("Comet").AddComponent<Trail>();
        (comet.Width, comet.Colors) = (0.6f, new((0, Color.Parse("#00FF00")), (1, Color.Parse("#00FF00"))));
        comet.Material = new(Shader.Particle) { MainTexture = new Texture(1, 1, [255, 255, 255, 255]) { HasMipmaps = false } };
        // Moves from -1.5 to 1.5 with a step at each place, so the trail crosses the middle while
        // the comet ends well to the right of it.
        for (int i = -5; i <= 5; i++)
        {
            comet.Transform.Position = new(i * 0.3f, 0, 2);
            client.Step();
        }
        Assert.Equal("green", Middle(client, eye));
        // Switching it off and on drops the trail. The comet itself is no longer in the middle, so
        // nothing is left there.
        comet.Enabled = false;
        comet.Enabled = true;
        Assert.Equal("", Middle(client, eye));

        var lamp = new SceneObject("Lamp").AddComponent<Flare>();
        lamp.Transform.Position = new(0, 0, 30);
        lamp.Look = new()
        {
            Color = Color.Parse("#FF0000"),
            Size = 0.5f,
            Streak = 0,
        };
        // The centre of the flare may be so bright that it turns white; removing " green blue"
        // accepts white as well as red.
        Assert.Equal("red", Middle(client, eye, 0.56f).Replace(" green blue", ""));
        Square(new(0, 0, 5), 20, Plain("#0000FF"));
        Assert.Equal("blue", Middle(client, eye));
    }

    [PictureFact]
    public void Outlines_are_visible_through_walls()
    {
        using var client = new Client();
        var eye = Eye();
        Square(new(0, 0, 1), 2, Plain("#FF0000"));
        var hidden = Square(new(0, 0, 2), 2, Plain("#FFFFFF"));
        var outline = eye.AddComponent<OutlineEffect>();
        // The hidden square spans 0.25 to 0.75 of the view. At 0.235 the pixel read is number 15
        // of 64, just outside the square's edge at 16, so blue there comes from the outline.
        outline.Thickness = 40;
        outline.Renderers.Add(hidden);
        hidden.SetOverride("_OutlineColor", Color.Parse("#0000FF"));
        Assert.Equal("red", Middle(client, eye));
        Assert.Equal("blue", Middle(client, eye, 0.235f));
    }

    [PictureFact]
    public void A_highlight_has_its_own_colour_even_on_a_dark_person_behind_a_wall()
    {
        using var client = new Client();
        var eye = Eye();
        Square(new(0, 0, 1), 2, Plain("#0000FF"));
        var hidden = Square(new(0, 0, 2), 2, Plain("#FFFFFF"));
        // Clear vertex colours would blacken a highlight that was multiplied by them.
        hidden.Mesh!.Colors = [.. Enumerable.Repeat(Color.Clear, 4)];
        // It is strongest where the body turns away.
        hidden.Transform.EulerAngles = new(0, 80, 0);
        var highlight = new Material(Shader.SeeThrough) { Color = Color.Parse("#FF0000") };
        eye.BeforeRender += () => eye.DrawExtra(hidden, highlight);
        // The wall's blue may shine through, so only the beginning of the name is compared.
        Assert.StartsWith("red", Middle(client, eye));
    }

    [Fact]
    public void The_size_of_the_virtual_screen_follows_its_scale()
    {
        using var client = new Client();
        Assert.Equal((1280, 720), (Screen.Width, Screen.Height));
        var changes = 0;
        Screen.Resized += () => changes++;
        Screen.Scale = 0.5f;
        // Setting the same scale again must not raise the event, so one change is counted.
        Screen.Scale = 0.5f;
        Assert.Equal((640, 360, 1), (Screen.Width, Screen.Height, changes));
    }

    [Fact]
    public void Without_a_graphics_card_only_visible_faces_of_a_level_are_drawn()
    {
        var solid = new Solid();
        solid.Box(4, 0, 12, 1, 1, 1, bevel: 0.02f);
        var faces = new LevelFaces(new Mesh(solid, block: 8));
        // The eye is at (6, 2, 0), right of and above the box and in front of it, so it sees three
        // sides.
        var ahead = Matrix4x4.CreateTranslation(-6, -2, 0) * Lens.Perspective(60, 1, 0.1f, 100);

        Assert.Equal(3 * 6, IndicesSeen(ahead, pixel: 0.01f)); // three sides of a plain box
        // Three sides touch 9 edges and 7 corners. With no size limit, between 3 and 9 bevels of 6
        // indices and up to 7 corner triangles of 3 are added: 36 to 93 indices.
        Assert.InRange(IndicesSeen(ahead, pixel: 0), 3 * 6 + 3 * 6, 3 * 6 + 9 * 6 + 7 * 3); // and the bevels around them
        Assert.Equal(0, IndicesSeen(Matrix4x4.CreateRotationY(MathF.PI) * ahead, pixel: 0));

        int IndicesSeen(Matrix4x4 view, float pixel)
        {
            var planes = new Plane[6];
            Lens.Planes(view, planes);
            faces.Clear();
            // The list is cleared first, so Seen holds this view's indices alone. Faces that look
            // smaller than the given pixel size are skipped, which drops the bevels at 0.01.
            faces.Select(0, new(6, 2, 0), planes, pixel);
            return faces.Seen.Length;
        }
    }

    /// <summary>The first light only has samples at some places of each face, and other walls often cover its edges.</summary>
    [Fact]
    public void A_low_wall_between_two_roofs_is_not_black_in_the_first_light()
    {
        var solid = new Solid { UseCharts = true };
        solid.Box(0, -0.5f, -1, 6, 1, 4);
        solid.Box(0, 0.125f, 0, 4, 0.25f, 1);
        // The wall's front is at z = -0.5, half of its depth of 1. Halves are exact in floating
        // point, so == is fine for finding it.
        var wall = solid.Charts.Find(chart => chart.Normal == -Vector3.UnitZ && chart.Origin.Z == -0.5f)!;
        solid.Box(0, 0.75f, 0, 5, 1, 1.4f);
        var baker = new Baker(solid, new Light(), new(default, new(8, 4, 8)));

        var (first, final) = (LightOf(Finish.Draft), LightOf(Finish.Good));
        Assert.InRange(first, final * 0.7f, final * 1.4f);

        float LightOf(Finish finish)
        {
            var light = baker.Run(finish, 1, default);
            // Index of the texel in the middle of the wall's chart. The map holds one packed
            // 32-bit value for each texel, hence the factor of 4 below.
            var middle = (wall.Y + wall.Height / 2) * light.Width + wall.X + wall.Width / 2;
            return BakedLight.Unpack(BitConverter.ToUInt32(light.Map, middle * 4)).Y;
        }
    }

    [Fact]
    public async Task A_level_is_built_ahead_until_another_one_is_more_urgent_and_improved_after_a_visit()
    {
        // A name of its own for each run, so levels stored by an earlier run cannot be found by
        // mistake.
        var run = Guid.NewGuid().ToString("N");
        using var hasBegun = new ManualResetEventSlim();
        using var mayGoOn = new ManualResetEventSlim();
        var later = Build("Later", isUrgent: false, Yard, hasBegun.Set, mayGoOn.Wait);
        // Wait until the first build is really under way; it then stays blocked inside its build
        // function until mayGoOn is set.
        hasBegun.Wait();
        // Awaited while the first build is still held, so a second one that is not urgent has to
        // be turned down without waiting.
        Assert.False(await Build("Last", isUrgent: false, Yard));
        var next = Build("Next", isUrgent: true, Yard);
        // Released only after the urgent request has been made, so the first build finds it
        // waiting, gives up with false and stores nothing.
        mayGoOn.Set();
        Assert.Equal((false, true), (await later, await next));
        Assert.Equal((true, false), (LitLevels.Load($"Next-{run}") is { IsFinished: false }, LitLevels.Has($"Later-{run}")));

        // The player has been there, and is in the menu again.
        LevelAhead.FinishLater(
            $"Next-{run}",
            () =>
            {
                var (solid, light) = Yard();
                return (new Baker(solid, light, new(new(0, 1, 0), new(8, 4, 8))), new(() => new Mesh(solid)));
            }
        );
        // Runs the work handed to FinishLater, which replaces the first light of the level by its
        // finished one.
        await BakedSolid.FinishVisited();
        Assert.True(LitLevels.Load($"Next-{run}") is { IsFinished: true });

        Task<bool> Build(string name, bool isUrgent, Func<(Solid, Light)> build, params Action[] before) =>
            BakedSolid.BuildAhead(
                () =>
                {
                    foreach (var action in before)
                        action();
                    return build();
                },
                new(new(0, 1, 0), new(8, 4, 8)),
                $"{name}-{run}",
                isUrgent
            );

        static (Solid, Light) Yard()
        {
            var solid = new Solid { UseCharts = true };
            solid.Box(0, -1, 0, 10, 1, 10);
            return (solid, new(new Surroundings()));
        }
    }

    [Fact]
    public void A_chosen_quality_replaces_the_automatic_one()
    {
        using var client = new Client();
        Quality.Settings.Pick(QualityLevel.Low);
        Assert.Equal((QualityLevel.Low, 0), (Quality.Level, Quality.Samples));
        // Twenty rounds of an overload of 1.5 bring the scale down to 0.5, and it stays there.
        for (int i = 0; i < 20; i++)
            Quality.Settings.FitWorld(load: 1.5);
        Assert.Equal(0.5f, Quality.Settings.WorldScale);
        Quality.Level = QualityLevel.High;
        // Pick is the automatic choice. Once Level has been assigned, Pick no longer changes it.
        Quality.Settings.Pick(QualityLevel.Medium);
        Assert.Equal(QualityLevel.High, Quality.Level);
    }

    [Fact]
    public void Slow_frames_lower_the_quality_but_not_while_a_level_loads()
    {
        using var client = new Client();
        var picker = new QualityPicker(hasCard: true);
        for (int i = 0; i < 600; i++)
        {
            // Starting again before every frame throws the measurements away, so 600 very slow
            // frames have no effect.
            picker.StartAgain();
            picker.FrameShown(seconds: 0.08);
        }
        Show(picker, frames: 600, seconds: 1 / 60.0);
        Assert.Equal((QualityLevel.High, 4), (Quality.Level, Quality.Samples));
        // 1.5 seconds at 40 frames per second cost one level, from High to Medium.
        Show(picker, frames: 60, seconds: 1 / 40.0);
        Assert.Equal(QualityLevel.Medium, Quality.Level);
    }

    [Fact]
    public void The_quality_rises_again_in_the_menu_but_not_in_a_match()
    {
        using var client = new Client();
        var picker = new QualityPicker(hasCard: true);
        Show(picker, frames: 240, seconds: 1 / 20.0);
        Assert.Equal(QualityLevel.Low, Quality.Level);
        // A captured pointer means a match is being played. Even 100 seconds of fast frames must
        // not raise the quality then; after its release, 40 seconds are enough.
        Input.PointerCaptured = true;
        Show(picker, frames: 6000, seconds: 1 / 60.0);
        Assert.Equal(QualityLevel.Low, Quality.Level);
        Input.PointerCaptured = false;
        Show(picker, frames: 2400, seconds: 1 / 60.0);
        Assert.Equal(QualityLevel.High, Quality.Level);
    }

    private static void Show(QualityPicker picker, int frames, double seconds)
    {
        for (int i = 0; i < frames; i++)
            picker.FrameShown(seconds);
    }

    [Fact]
    public void The_resolution_falls_until_nine_of_ten_frames_are_fast()
    {
        using var client = new Client();
        var picker = new QualityPicker(hasCard: false);
        var before = Quality.Settings.WorldScale;
        // One slow frame in 20 is 5 percent, which is tolerated.
        for (int i = 0; i < 600; i++)
            picker.FrameShown(i % 20 == 0 ? 0.05 : 0.013);
        Assert.Equal(before, Quality.Settings.WorldScale);
        // One frame in 5 is 20 percent and too many, although the average of 12 ms is below the
        // 14.9 ms of the first run. The share of slow frames counts, not the mean.
        for (int i = 0; i < 600; i++)
            picker.FrameShown(i % 5 == 0 ? 0.02 : 0.01);
        Assert.Equal(0.5f, Quality.Settings.WorldScale);
    }

    [Fact]
    public void Components_are_notified_once_when_the_window_changes()
    {
        using var client = new Client();
        var witness = new SceneObject("Witness").AddComponent<WindowWitness>();
        AppWindow.TellPaused(true);
        AppWindow.TellFocus(false);
        // One step after both changes: the component hears of each once, in the order they were
        // told, and before its frame.
        client.Step();
        Assert.Equal("paused True, focused False, frame", string.Join(", ", witness.Heard));
    }

    private sealed class WindowWitness : Component
    {
        public readonly List<string> Heard = [];

        protected internal override void OnPaused(bool paused) => Heard.Add($"paused {paused}");

        protected internal override void OnFocusChanged(bool focused) => Heard.Add($"focused {focused}");

        protected internal override void OnFrame() => Heard.Add("frame");
    }

    [Fact]
    public void Clients_without_a_window_draw_nothing_and_do_not_fail()
    {
        using var client = new Client();
        var eye = Eye();
        eye.Target = RenderTarget.Get(4, 4, true);
        eye.Render();
        var picture = new Texture(4, 4);
        eye.Target.ReadPixels(picture);
        // Without a graphics card, drawing and reading back still work and give black, and a
        // captured screen keeps its usual size.
        Assert.All(picture.GetPixels(), p => Assert.Equal(0, p.R));
        Assert.Equal((1280, 720), (Screen.Capture().Width, Screen.Capture().Height));
    }

    [PictureFact]
    public void The_window_is_as_bright_as_the_player_wants()
    {
        using var client = new Client();
        // A dark grey leaves room to become darker and brighter, so the three results can differ.
        Eye().Background = new Color(0.2f, 0.2f, 0.2f);
        client.Step();
        var device = GraphicsDevice.Any!;
        byte Shown(float brightness)
        {
            var pixel = new byte[4];
            // Drawing needs both the graphics device and the client to be current, so the client's
            // work is nested in the device's.
            device.Run(() =>
                client.Do(() =>
                {
                    Screen.Brightness = brightness;
                    DrawnWorld.Current.With(
                        device,
                        drawer =>
                        {
                            drawer.DrawFrame();
                            drawer.Show(Size, Size);
                            device.ReadPixels(0, 1, 1, pixel);
                        }
                    );
                })
            );
            return pixel[0];
        }
        var (dark, plain, bright) = (Shown(0.5f), Shown(1), Shown(2));
        Assert.True(dark < plain && plain < bright, $"{dark}, {plain}, {bright}");
    }
}
