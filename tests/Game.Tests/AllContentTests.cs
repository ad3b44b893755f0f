using Korvanth.Workshop;

namespace Korvanth.Tests.Game;

public class AllContentTests
{
    [Fact]
    public void C6_all_content_loads()
    {
        using var client = new Client();
        Recipes.Open();
        Assert.Equal("", string.Join('\n', client.WrongContent));
    }
}
