using Kr.MachineSystem;

namespace Kr.Mission;

public abstract partial class KrMissionCondition
{
    /// <summary>Makes its record from what its template says. A kind with fields of its own sets them and calls the base.</summary>
    public virtual void UpdateMetaData()
    {
        if (metaData.GetType() != MetaDataType) metaData = KrMissionRecords.CreateMetaData(MetaDataType, metaData);
        SetUID(forceOverride: false, setChildren: false);
        metaData.ClearRequiredCargoObject();
        metaData.requiredCargoObjects = GetRequiredCargoObjects();
        metaData.missionMetaData = Mission.metaData;
        metaData.showInMissionOverview = ShowInMissionOverview;
        metaData.priority = priority;
        metaData.SetRequiredMachines(GetAllRequieredMachineIDs());
        metaData.SetRequiredMachineFunctions(GetRequieredFunctions());
        metaData.conditions = [];
        foreach (KrMissionCondition child in conditions)
        {
            child.Mission = Mission;
            child.UpdateMetaData();
            metaData.conditions.Add(child.metaData);
        }
    }

    /// <summary>Takes the records that the catalogue has for it and all below it. They belong together by their places.</summary>
    internal void SetMetaData(KrMissionConditionMetaData record)
    {
        metaData = record;
        for (int i = 0; i < conditions.Count; i++) conditions[i].SetMetaData(record.conditions[i]);
    }

    /// <summary>The record has the shape of this template.</summary>
    internal bool Fits(KrMissionConditionMetaData record) => record.GetType() == MetaDataType && record.conditions.Count == conditions.Count
        && conditions.Zip(record.conditions).All(static pair => pair.First.Fits(pair.Second));
}
