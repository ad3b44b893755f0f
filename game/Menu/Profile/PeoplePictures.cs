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
    private const int Signs = 12;

    /// <summary>The background colours.</summary>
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
        // Portraits of soldiers would be confused with the teams.
        var stickers = Item.All.Where(item => item.Kind == InventoryKind.Sticker);
        var pictures = stickers.Select(sticker => Load(Item.PathOf(sticker.Kind, sticker.Name) + AssetNames.Preview)).ToArray();
        while (!Recipes.FinishPictures())
            await NextFrame();
        var (people, clans) = (await DrawAll(pictures[Signs..]), await DrawAll(pictures[..Signs]));
        var log = LogException.Instance;
        await Task.Run(() =>
        {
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
        var drawn = new Texture(picture.Width, picture.Height);
        drawn.SetPixels([.. picture.GetPixels().Select(pixel => Color.Lerp(ground, pixel.WithAlpha(1), pixel.A))]);
        TextureScaler.ScaleBilinear(drawn, Size, Size);
        return drawn.EncodeJpeg();
    }
}
