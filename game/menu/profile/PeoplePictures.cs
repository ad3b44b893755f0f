/*
 * Draws avatars for people and clans and hands them to the home server's backend as JPEG bytes.
 * GiveIfWanted leads the work: it asks whether pictures are wanted, loads the source textures,
 * waits until Recipes.FinishPictures returns true, and lets DrawAll paint each texture on a
 * coloured ground. The calls to the backend run through Task.Run, apart from the loading and
 * drawing.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere2;
using Korvanth.Workshop;
using Korvanth.Workshop.Items;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>
/// Gives avatars to the made-up players and clans of a new backend. The backend can't create pictures itself, so the first game client that
/// connects to it draws them.
/// </summary>
public static class PeoplePictures
{
    private const int Size = 192;
    /// <summary>
    /// An upper limit: with fewer stickers there are fewer clan pictures.
    /// </summary>
    private const int Signs = 12;

    private static readonly string[] _faces =
    [
        "Guard/Harbour",
        "Raider/Dust",
        "Guard/Breakwater",
        "Raider/Brickfield",
        "Guard/Nightwatch",
        "Raider/Saltmarsh",
    ];

    /// <summary>The background colours. Together with the faces they give 42 different avatars.</summary>
    private static readonly Color[] _backgrounds =
    [
        Color.Parse("#3DB2F0"),
        Color.Parse("#FF9440"),
        Color.Parse("#4FC08D"),
        Color.Parse("#9B6BFF"),
        Color.Parse("#D8629A"),
        Color.Parse("#E8C14A"),
        Color.Parse("#5A7A8C"),
    ];

    public static async Task GiveIfWanted()
    {
        if (HomeServer.Current?.Backend is not { } backend || !await Task.Run(() => backend.WantsPictures))
            return;
        var portraits = _faces.Select(face => Load($"Characters/{face}/Portrait")).ToArray();
        var stickers = Item.All.Where(item => item.Kind == "Sticker").Take(Signs);
        var signs = stickers.Select(sticker => Load($"Inventory/Stickers/{sticker.Name}/{sticker.Name}_Preview")).ToArray();
        while (!Recipes.FinishPictures())
            await NextFrame();
        // With 6 faces and 7 colours, which share no factor, one running index meets each pair
        // once: i = 6 is face 0 on colour 6, i = 7 is face 1 on colour 0. If the two counts shared
        // a factor, pairs would repeat and others would be missing.
        var faces = Enumerable.Range(0, _faces.Length * _backgrounds.Length).Select(i => portraits[i % _faces.Length]);
        var (people, clans) = (await DrawAll(faces), await DrawAll(signs));
        var log = LogException.Instance;
        await Task.Run(() =>
        {
            // MainController discards the returned task, so a failure that is not logged here
            // would go unnoticed.
            try
            {
                backend.PortrayPeople(people, clans);
            }
            catch (Exception failure)
            {
                log.Exception(failure);
            }
        });
    }

    private static Texture Load(string path) => ResourceLoader.Load<Texture>(path);

    private static Task NextFrame() => AsyncDialogs.NextFrame().AsTask();

    /// <summary>Draws one picture per frame, so that the menu does not stutter.</summary>
    private static async Task<byte[][]> DrawAll(IEnumerable<Texture> pictures)
    {
        var drawn = new List<byte[]>();
        foreach (var picture in pictures)
        {
            drawn.Add(Draw(picture, _backgrounds[drawn.Count % _backgrounds.Length]));
            await NextFrame();
        }
        return [.. drawn];
    }

    private static byte[] Draw(Texture picture, Color ground)
    {
        // A new texture, because the scaling below changes it in place and each portrait is drawn
        // once for every colour.
        var drawn = new Texture(picture.Width, picture.Height);
        // JPEG has no transparency, so the ground is mixed in by alpha: 0 gives the ground, 1 the
        // picture, 0.5 halfway between.
        drawn.SetPixels([.. picture.GetPixels().Select(pixel => Color.Lerp(ground, pixel.WithAlpha(1), pixel.A))]);
        TextureScaler.ScaleBilinear(drawn, Size, Size);
        return drawn.EncodeJpeg();
    }
}
