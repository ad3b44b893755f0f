/*
 * Checks that RemoveAbandoned deletes a marked folder nobody uses, with its contents, and spares
 * one in use and one without a mark.
 */
using Korvanth.Base;

namespace Korvanth.Tests.Base;

public class TemporaryFolderTests
{
    [Fact]
    public void Folders_of_killed_programs_are_removed_and_those_in_use_stay()
    {
        var own = TemporaryFolder.Create();
        var killed = Directory.CreateTempSubdirectory("vashmere-").FullName;
        // The file is closed again at once, so the mark exists but nothing holds it open.
        File.WriteAllText(Path.Combine(killed, "in-use"), "");
        Directory.CreateDirectory(Path.Combine(killed, "1", "temp"));
        var unmarked = Directory.CreateTempSubdirectory("vashmere-").FullName;

        TemporaryFolder.RemoveAbandoned();

        Assert.Equal((true, false, true), (Directory.Exists(own), Directory.Exists(killed), Directory.Exists(unmarked)));
        Directory.Delete(unmarked);
    }
}
