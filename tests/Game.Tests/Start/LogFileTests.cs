/*
 * Opens two logs in one folder, as two windows of the game would, and checks that they get
 * different names.
 */
using Korvanth.Vashmere.Start;

namespace Korvanth.Vashmere.Tests.Start;

public sealed class LogFileTests
{
    [Fact]
    public void Each_window_writes_its_own_log()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        try
        {
            using var first = LogFile.OpenFree(folder);
            first.Write("The first window."u8);
            first.Flush();
            using var second = LogFile.OpenFree(folder);

            Assert.Equal(["log.txt", "log2.txt"], new[] { first, second }.Select(log => Path.GetFileName(log.Name)));
            // The 17 bytes of the text show that opening the second log left the first intact.
            Assert.Equal(17, first.Length);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
