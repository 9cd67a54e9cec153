using Kr.FileSystem;
using Kr.MachineSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

public sealed partial class KrMissionMetaData
{
    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        WriteSingle(writer, version);
        WriteString(writer, missionID);
        WriteString(writer, header);
        WriteString(writer, author);
        WriteString(writer, contractor);
        WriteInt32(writer, timePrediction);
        WriteInt32(writer, difficulty);
        WriteInt32(writer, xLength);
        WriteInt32(writer, zLength);
        WriteBoolean(writer, needsTerrains);
        WriteInt32(writer, (int)buildingType);
        WriteInt32(writer, (int)missionType);
        if (missionType == KrMissionType.Tutorial)
        {
            WriteInt32(writer, (int)tutorialMachine);
            WriteNumbers(writer, tutorialMachines.ConvertAll(static machine => (int)machine));
        }
        WriteNumbers(writer, evoStages.ConvertAll(static stage => (int)stage));
        WriteInt32(writer, neededPlayerLevel);
        WriteInt32(writer, profit);
        WriteBoolean(writer, useDefinedSite);
        WriteString(writer, definedSite);
        WriteBoolean(writer, hasValidPreviewPicture);
        WriteString(writer, spritePath);
        WriteInt32(writer, submissionIncrement);
        WriteInt32(writer, conditionIncrement);
        WriteInt32(writer, actionIncrement);
        WriteBoolean(writer, isHidden);
        WriteBoolean(writer, false); // nobody reads these two any more
        WriteBoolean(writer, false);
        WriteBoolean(writer, isUnlockedByMission);
        WriteInt32(writer, (int)unlockedEvoStage);
        WriteTexts(writer, unlockedMissions.ConvertAll(static id => id.Trim()));
        WriteNumbers(writer, unlockedBuildingTypes.ConvertAll(static type => (int)type));
        WriteInt32(writer, requiredPurchasedMachines);
        WriteInt32(writer, (int)currentEvoStage);
        WriteInt32(writer, (int)waitForUnlockedEvoStage);
        WriteInt32(writer, fType);
        WriteBoolean(writer, playableOnlyOnce);
        WriteBoolean(writer, stayInGeneratedList);
        WriteString(writer, nextMissionToStart);
        WriteTexts(writer, requiredPlayedMissions);
        WriteInt32(writer, tType);
        WriteInt32(writer, submissions.Count);
        foreach (KrSubmissionMetaData submission in submissions) submission.Write(writer, declaredType, submission);
        WriteBoolean(writer, finalStatePrefabPath.Length > 0);
        if (finalStatePrefabPath.Length > 0) WriteString(writer, finalStatePrefabPath);
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        version = file?.Version ?? 0;
        ReadSingle(reader); // the version of the file counts
        missionID = ReadString(reader);
        header = ReadString(reader);
        author = ReadString(reader);
        contractor = ReadString(reader);
        timePrediction = ReadInt32(reader);
        difficulty = ReadInt32(reader);
        xLength = ReadInt32(reader);
        zLength = ReadInt32(reader);
        needsTerrains = ReadBoolean(reader);
        buildingType = (KrBuildingType)ReadInt32(reader);
        missionType = (KrMissionType)ReadInt32(reader);
        if (missionType == KrMissionType.Tutorial)
        {
            tutorialMachine = (KrMachine.MachineID)ReadInt32(reader);
            if (version > 2.1f) tutorialMachines = ReadNumbers(reader).ConvertAll(static number => (KrMachine.MachineID)number);
        }
        evoStages = ReadNumbers(reader).ConvertAll(static number => (KrEVOStage)number);
        neededPlayerLevel = ReadInt32(reader);
        profit = ReadInt32(reader);
        useDefinedSite = ReadBoolean(reader);
        definedSite = ReadString(reader);
        hasValidPreviewPicture = ReadBoolean(reader);
        spritePath = ReadString(reader);
        submissionIncrement = ReadInt32(reader);
        conditionIncrement = ReadInt32(reader);
        actionIncrement = ReadInt32(reader);
        isHidden = ReadBoolean(reader);
        if (version > 2.0f)
        {
            ReadBoolean(reader);
            ReadBoolean(reader);
        }
        isUnlockedByMission = ReadBoolean(reader);
        unlockedEvoStage = (KrEVOStage)ReadInt32(reader);
        unlockedMissions.AddRange(ReadTexts(reader));
        unlockedBuildingTypes.AddRange(ReadNumbers(reader).ConvertAll(static number => (KrBuildingType)number));
        if (version > 1.4f)
        {
            requiredPurchasedMachines = ReadInt32(reader);
            currentEvoStage = (KrEVOStage)ReadInt32(reader);
        }
        if (version > 1.9f) waitForUnlockedEvoStage = (KrEVOStage)ReadInt32(reader);
        if (version > 2.0f) fType = ReadInt32(reader);
        playableOnlyOnce = ReadBoolean(reader);
        stayInGeneratedList = ReadBoolean(reader);
        if (version > 2.2f) nextMissionToStart = ReadString(reader);
        if (version > 2.3f) requiredPlayedMissions = ReadTexts(reader);
        if (version > 2.0f) tType = ReadInt32(reader);
        ReadSubmissions(reader, declaredType, file);
        if (version > 2.4f && ReadBoolean(reader)) finalStatePrefabPath = ReadString(reader);
        GenererateTotalProfit();
        return this;
    }

    private void ReadSubmissions(BinaryReader reader, Type declaredType, KrFile? file)
    {
        submissions = [];
        for (int left = CheckCount(reader, ReadInt32(reader)); left > 0; left--)
        {
            var submission = new KrSubmissionMetaData { missionMetaData = this, missionID = missionID };
            submission.Read(reader, declaredType, file);
            submissions.Add(submission);
        }
    }

    private static void WriteNumbers(BinaryWriter writer, List<int> numbers)
    {
        WriteInt32(writer, numbers.Count);
        foreach (int number in numbers) WriteInt32(writer, number);
    }

    private static List<int> ReadNumbers(BinaryReader reader)
    {
        var numbers = new List<int>();
        for (int left = CheckCount(reader, ReadInt32(reader)); left > 0; left--) numbers.Add(ReadInt32(reader));
        return numbers;
    }

    private static void WriteTexts(BinaryWriter writer, List<string> texts)
    {
        WriteInt32(writer, texts.Count);
        foreach (string text in texts) WriteString(writer, text);
    }

    private static List<string> ReadTexts(BinaryReader reader)
    {
        var texts = new List<string>();
        for (int left = CheckCount(reader, ReadInt32(reader)); left > 0; left--) texts.Add(ReadString(reader));
        return texts;
    }
}
