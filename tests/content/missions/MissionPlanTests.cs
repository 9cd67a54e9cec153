/*
 * Writes all missions into a temporary folder and reads each file back, to see that its name
 * matches the mission's id and that no mission or step came back empty.
 */
using Kr.Content.Missions;
using Kr.FileSystem;
using Kr.Mission;

namespace Content.Tests;

public class MissionPlanTests
{
    [Fact]
    public void Every_mission_has_a_file_that_reads_as_it_was_written()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        Assert.Empty(AllMissions.Write(folder));

        string[] files = Directory.GetFiles(folder, "*.krm");
        // Keeps the loop from passing with hardly any files to read.
        Assert.True(files.Length >= 4, $"{files.Length} files");
        foreach (string path in files)
        {
            using var file = new KrMissionData();
            file.Open(path);
            KrMissionMetaData mission = file.metaData[0]!.GetData<KrMissionMetaData>()!;
            Assert.Equal(Path.GetFileNameWithoutExtension(path), mission.missionID);
            Assert.NotEmpty(mission.submissions);
            Assert.All(mission.submissions, static part => Assert.NotEmpty(part.conditions));
        }
        // Reached only when all went well, so a failed run leaves its files behind to look at.
        Directory.Delete(folder, recursive: true);
    }
}
