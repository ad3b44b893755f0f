using Korvanth.Vashmere.UI;
using Korvanth.Workshop;
using Korvanth.Workshop.Items;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>
/// The practice people of a new backend have no faces: pictures are made by the game, not by its servers. The first menu that comes upon
/// them lends them some, and signs for their clans.
/// </summary>
public static class PeoplePictures
{
    private const int Size = 192;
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

    /// <summary>Behind the faces. Seven of them with six faces give every one of the people a picture that few others have.</summary>
    private static readonly Color[] _grounds =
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
        while (Recipes.ArePicturesMissing)
            await NextFrame();
        var faces = Enumerable.Range(0, _faces.Length * _grounds.Length).Select(i => portraits[i % _faces.Length]);
        var (people, clans) = (await DrawAll(faces), await DrawAll(signs));
        await Task.Run(() => backend.PortrayPeople(people, clans));
    }

    private static Texture Load(string path) => ResourceLoader.Load<Texture>(path);

    private static Task NextFrame() => AsyncDialogs.NextFrame().AsTask();

    /// <summary>One in a frame: nobody must notice.</summary>
    private static async Task<byte[][]> DrawAll(IEnumerable<Texture> pictures)
    {
        var drawn = new List<byte[]>();
        foreach (var picture in pictures)
        {
            drawn.Add(Draw(picture, _grounds[drawn.Count % _grounds.Length]));
            await NextFrame();
        }
        return [.. drawn];
    }

    private static byte[] Draw(Texture picture, Color ground)
    {
        var drawn = new Texture(picture.Width, picture.Height);
        drawn.SetPixels([.. picture.GetPixels().Select(pixel => Color.Lerp(ground, pixel.WithAlpha(1), pixel.A))]);
        TextureScaler.ScaleBilinear(drawn, Size, Size);
        return drawn.EncodeJpeg();
    }
}
