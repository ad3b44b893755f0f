/*
 * Checks what the game gets from the device it runs on: stored values, a folder to write to,
 * links, pictures and the language of its texts. Settings for a case go in through AppOptions, for
 * example a DeviceProfile or a ChooseFile function, and the results are read from the static
 * classes Device, LocalStore and Texts. Picking a picture answers through a callback, so that test
 * needs a Bench to keep running until the answer is there.
 */
namespace Korvanth.Tests.Engine;

public class DeviceTests
{
    [Fact]
    public void Stored_values_survive_a_restart_and_belong_to_the_data_folder()
    {
        var folder = TemporaryFolder.Create();
        var options = new AppOptions { DataFolder = folder };
        string id;
        using (new Client(options))
        {
            id = Device.Id;
            // Nothing is stored yet: a text defaults to "", a number to the fallback given, and
            // asking for it does not create it.
            Assert.Equal(("", 7, false), (LocalStore.GetText("name"), LocalStore.GetInt("starts", 7), LocalStore.Has("starts")));
            LocalStore.SetText("name", "Käthe \"K\"\nКлюч");
            LocalStore.SetInt("starts", -2);
            LocalStore.SetInt("gone", 1);
            LocalStore.Delete("gone");
        }
        using (new Client(options))
        {
            Assert.Equal((id, "Käthe \"K\"\nКлюч", -2), (Device.Id, LocalStore.GetText("name"), LocalStore.GetInt("starts")));
            Assert.False(LocalStore.Has("gone"));
        }
        using (new Client())
            Assert.True(Device.Id != id && !LocalStore.Has("name"));
        File.WriteAllText(Path.Combine(folder, "store.json"), "{ torn");
        using (new Client(options))
            Assert.Equal("none", LocalStore.GetText("name", "none"));
    }

    [Fact]
    public void A_read_only_folder_is_replaced_until_the_program_ends()
    {
        var parent = TemporaryFolder.Create();
        var own = Path.Combine(parent, "Vashmere");
        // Choose creates the folder, or listing its entries would throw, and leaves no trial file
        // behind in it.
        Assert.Equal((own, null), UserFolder.Choose(own));
        Assert.Empty(Directory.GetFileSystemEntries(own));

        // Nobody can create a folder in a file, not even an administrator.
        var file = Path.Combine(parent, "file");
        File.WriteAllText(file, "");
        own = Path.Combine(file, "Vashmere");
        // The second value names the folder that was refused, the first one a substitute that can
        // be written to.
        var (path, refused) = UserFolder.Choose(own);
        Assert.Equal(own, refused);
        File.WriteAllText(Path.Combine(path, "store.json"), "{}");
    }

    [Fact]
    public void Only_web_pages_are_opened_and_a_profile_replaces_the_device()
    {
        using var client = new Client(
            new AppOptions
            {
                Device = new DeviceProfile { HasTouch = true, Model = "Slate" },
            }
        );
        Assert.True(Device.OpenLink("https://example.org/a?b=c") && !Device.OpenLink("file:///etc/passwd") && !Device.OpenLink("calc.exe"));
        Assert.Equal(("Slate", true, true), (Device.Model, Device.HasTouch, Device.HasStore));
        Assert.True(Device.MemoryMb > 0 && Device.Id != "");
    }

    [Fact]
    public void A_chosen_picture_is_reduced_and_no_choice_gives_null()
    {
        // ChooseFile reads this variable when it is called, so each round of the loop can set
        // another choice.
        string? chosen = null;
        using var bench = new Bench(options: _ => new AppOptions { ChooseFile = () => chosen });
        var file = Path.Combine(bench[0].App.DataFolder, "photo.png");
        var photo = new Texture(300, 100);
        // Each row is white in its left half and black in its right half. Reduced to a longest
        // side of 192, 300 by 100 becomes 192 by 64, and the edge moves from 150 to 96: pixel 95
        // is white, pixel 96 black.
        photo.SetPixels([.. Enumerable.Range(0, 30000).Select(i => i % 300 < 150 ? Color.White : Color.Black)]);
        File.WriteAllBytes(file, photo.EncodePng());
        foreach (var choice in new[] { null, file, Path.Combine(bench[0].App.DataFolder, "store.json") })
        {
            chosen = choice;
            // Null is a valid answer, so a flag of its own tells "no picture" from "no answer
            // yet".
            var (isDone, picture) = (false, (Texture?)null);
            bench[0].Do(() => Device.PickPicture(192, p => (isDone, picture) = (true, p)));
            bench.Until(() => isDone);
            if (choice != file)
                Assert.True(picture == null);
            else
                Assert.True(picture is { Width: 192, Height: 64 } && picture.GetPixels()[95].R == 1 && picture.GetPixels()[96].R == 0);
        }
    }

    [Theory]
    [InlineData("Ладно", true)]
    [InlineData("Ok", false)]
    public void The_game_uses_the_language_of_the_device_if_it_is_complete(string ok, bool isWhole)
    {
        // Without this entry the Russian table lacks a key that the English one has, and the game
        // stays with English: "Ok" instead of "Ладно".
        var rest = isWhole ? """<T Key="Common/No">Нет</T>""" : "";
        using var client = new Client(
            new AppOptions { Device = new() { Language = "Russian" } },
            ("Texts/English", """<Texts Language="English"><T Key="Common/Ok">Ok</T><T Key="Common/No">No</T></Texts>"""),
            ("Texts/Russian", $"""<Texts Language="Russian"><T Key="Common/Ok">Ладно</T>{rest}</Texts>""")
        );
        Assert.Equal(ok, Texts.Get("Common/Ok"));
    }

    [Fact]
    public void Texts_exist_in_the_current_language_or_are_empty()
    {
        using var client = new Client(
            null,
            ("Texts/English", """<Texts Language="English"><T Key="Common/Ok">Ok</T><T Key="Common/No">No</T></Texts>"""),
            ("Texts/Russian", """<Texts Language="Russian"><T Key="Common/Ok">Ладно</T></Texts>""")
        );
        Assert.Equal(("Ok", "", true), (Texts.Get("Common/Ok"), Texts.Get("Common/Yes"), Texts.Has("Common/No")));
        Texts.Language = "Russian";
        // A key missing in the current language does not fall back to English, even though "No"
        // exists there.
        Assert.Equal(("Ладно", "", false), (Texts.Get("Common/Ok"), Texts.Get("Common/No"), Texts.Has("Common/No")));
        var more = new TextTable("Russian");
        more.Entries["Common/No"] = "Нет";
        // Adds to the Russian table already loaded, and takes effect without setting the language
        // again.
        Texts.Add(more);
        Assert.Equal("Нет", Texts.Get("Common/No"));
    }
}
