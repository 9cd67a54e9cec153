/*
 * Stores a mission's catalogue record and reads it back. Write and Read share the private Fields,
 * whose sequence of calls is the layout of the stream, so both directions change together. Read
 * takes the version from the file, fills this object and only then has the total profit worked
 * out.
 */
using Kr.FileSystem;

namespace Kr.Mission;

public sealed partial class KrMissionMetaData
{
    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        // The trimmed ids replace those in this object too, not only in the stream.
        unlockedMissions = unlockedMissions.ConvertAll(static id => id.Trim());
        Fields(new(writer));
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        Fields(new(reader, KrMissionRecords.VersionOf(file)));
        version = file?.Version ?? 0; // that in the record doesn't count
        GenererateTotalProfit();
        return this;
    }

    private void Fields(KrRecordFields fields)
    {
        fields.Of(ref version);
        fields.Of(ref missionID);
        fields.Of(ref header);
        fields.Of(ref author);
        fields.Of(ref contractor);
        fields.Of(ref timePrediction);
        fields.Of(ref difficulty);
        fields.Of(ref xLength);
        fields.Of(ref zLength);
        fields.Of(ref needsTerrains);
        fields.Of(ref buildingType);
        fields.Of(ref missionType);
        // missionType stands earlier in the stream, so it is known here when reading. Other
        // missions have no tutorial machines in their record.
        if (missionType == KrMissionType.Tutorial)
        {
            fields.Of(ref tutorialMachine);
            fields.After(2.1f).Of(tutorialMachines);
        }
        fields.Of(evoStages);
        fields.Of(ref neededPlayerLevel);
        fields.Of(ref profit);
        fields.Of(ref useDefinedSite);
        fields.Of(ref definedSite);
        fields.Of(ref hasValidPreviewPicture);
        fields.Of(ref spritePath);
        fields.Of(ref submissionIncrement);
        fields.Of(ref conditionIncrement);
        fields.Of(ref actionIncrement);
        fields.Of(ref isHidden);
        // These two only keep their places in the stream: false is written, and what is read is
        // dropped.
        bool unused = false, unusedToo = false;
        fields.After(2.0f).Of(ref unused);
        fields.After(2.0f).Of(ref unusedToo);
        fields.Of(ref isUnlockedByMission);
        fields.Of(ref unlockedEvoStage);
        fields.Of(unlockedMissions);
        fields.Of(unlockedBuildingTypes);
        fields.After(1.4f).Of(ref requiredPurchasedMachines);
        fields.After(1.4f).Of(ref currentEvoStage);
        fields.After(1.9f).Of(ref waitForUnlockedEvoStage);
        fields.After(2.0f).Of(ref fType);
        fields.Of(ref playableOnlyOnce);
        fields.Of(ref stayInGeneratedList);
        fields.After(2.2f).Of(ref nextMissionToStart);
        fields.After(2.3f).Of(requiredPlayedMissions);
        fields.After(2.0f).Of(ref tType);
        fields.Of(submissions, (fields, ref submission) =>
        {
            // Happens when reading, where no submission exists yet. missionID comes near the start
            // of the layout and so is already filled in.
            submission ??= new() { missionMetaData = this, missionID = missionID };
            submission.Fields(fields);
        });
        // When writing, the flag follows from the path. When reading, the one from the stream
        // takes its place and tells whether a path comes next.
        bool hasFinalState = finalStatePrefabPath.Length > 0;
        fields.After(2.4f).Of(ref hasFinalState);
        if (hasFinalState) fields.Of(ref finalStatePrefabPath);
        fields.After(2.8f).Of(lentMachines);
    }
}
