/*
 * Starts the backend client through BackendLifeline.Begin inside a fresh Client and checks its
 * error logging, its shutdown and the version it signs in with. Both tests share the same
 * settings.
 */
using Korvanth.RpcSupport;
using Korvanth.Vashmere.Main;
using Korvanth.Zenk;

namespace Korvanth.Vashmere.Tests.Menu;

public class BackendLifelineTests
{
    private static readonly ZenkSettings _settings = new()
    {
        GameId = "vashmere",
        Key = "0123456789abcdef",
        Iv = "fedcba9876543210",
    };

    [Fact]
    public void Errors_of_backend_threads_are_logged_and_the_client_ends_with_the_game()
    {
        using var client = new Client();
        BackendLifeline.Begin(ZenkEnvironment.Production, _settings);
        Logger.Exception(new InvalidOperationException("first"));
        Logger.Exception(new InvalidOperationException("second"));

        // The errors are expected one at a time with a step after each, so they must arrive in the
        // order they were logged.
        client.Expect("first");
        client.Step();
        client.Expect("second");
        client.Step();

        Assert.True(ZenkPlayerApi.IsInitialized);
        EngineObject.DestroyNow(SceneObject.Find(nameof(ZenkEngineApi)));
        Assert.False(ZenkPlayerApi.IsInitialized);
    }

    [Fact]
    public void Test_builds_sign_in_with_the_version_that_friends_must_have()
    {
        using var client = new Client(null, ("Build", """<Build _buildNumber="7" _testBuild="true"/>"""));
        BackendLifeline.Begin(ZenkEnvironment.Production, _settings);
        // The suffix comes from the Build element above: _testBuild adds "beta" and _buildNumber
        // adds 7.
        Assert.EndsWith("-beta-7", ZenkSettings.Instance.GameVersion);
        Assert.Equal(ApplicationManager.Version, ZenkSettings.Instance.GameVersion);
    }
}
