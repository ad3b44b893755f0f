/*
 * Loads each entry of the content store and gathers the messages of failed ones, so that one run
 * shows them together; only a ContentException is caught.
 */
namespace Korvanth.Tests.Workshop;

public class AllContentTests
{
    [Fact]
    public void C6_all_content_loads()
    {
        using var client = new Client();
        var mistakes = new List<string>();
        foreach (var entry in Assets.Store.Entries)
            try
            {
                Assets.Store.Load(entry);
            }
            catch (ContentException failure)
            {
                mistakes.Add(failure.Message);
            }
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));
    }
}
