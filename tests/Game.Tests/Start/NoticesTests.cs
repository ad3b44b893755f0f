/*
 * Compares the packages in the game's dependency list with the text of the third-party notices.
 */
using System.Text.Json;
using Korvanth.Tests.Game;

namespace Korvanth.Vashmere.Tests.Start;

public sealed class NoticesTests
{
    [Fact]
    public void The_notices_name_whoever_has_made_a_package_of_the_game()
    {
        var notices = File.ReadAllText(Path.Combine(GameContent.Folder, "../game/ThirdPartyNotices.txt"));
        using var parts = JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Korvanth.Vashmere.deps.json")));
        var packages = parts
            .RootElement.GetProperty("libraries")
            .EnumerateObject()
            .Where(part => part.Value.GetProperty("type").GetString() == "package")
            .Select(part => part.Name.Split('.', '/')[0])
            .ToArray();
        // A known package proves that the filter works; an empty list would pass the next check.
        Assert.Contains("Jitter2", packages);
        Assert.DoesNotContain(packages, package => !notices.Contains(package, StringComparison.Ordinal));
    }
}
