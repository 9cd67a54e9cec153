using Kr.MachineSystem;

namespace Kr.Mission;

public partial class KrMission
{
    /// <summary>The record has the shape of this template. They belong together by their places.</summary>
    public bool Fits(KrMissionMetaData record) => record.submissions.Count == submissions.Count
        && submissions.Zip(record.submissions).All(static pair => pair.First.Fits(pair.Second));

    /// <summary>Takes the mission's record of the catalogue and hands its parts to the steps and conditions.</summary>
    public void SetMetaData(KrMissionMetaData? metaData)
    {
        if (metaData is null)
        {
            Log.Error("[Mission]: MetaData to set is null! This indicates an error!");
            return;
        }
        this.metaData = metaData;
        for (int i = 0; i < submissions.Count; i++)
        {
            metaData.submissions[i].missionID = metaData.missionID;
            submissions[i].SetMetaData(metaData.submissions[i]);
        }
    }

    /// <summary>Makes the records of the steps from the template.</summary>
    public void UpdateMetaData()
    {
        metaData.ClearRequiredCargoObject();
        metaData.submissions = [];
        foreach (KrSubmission submission in submissions)
        {
            submission.Mission = this;
            submission.UpdateMetaData();
            metaData.submissions.Add(submission.metaData);
        }
        metaData.lentMachines = FindLentMachines();
    }

    /// <summary>Whoever has sold the machine that a task sends him to get is lent another later. He has to get it all the same.</summary>
    private List<KrMachine.MachineID> FindLentMachines()
    {
        var tasks = new List<KrMissionCondition>();
        foreach (KrSubmission submission in submissions) submission.GetAllChildConditions(tasks);
        return [.. tasks.SelectMany(static task => task.initActions.Concat(task.fullfillActions)).OfType<KrActionSetMachine>()
            .Where(static act => act.rentMachine && act.machineID != KrMachine.MachineID.Undefined)
            .Select(static act => act.machineID).Except(tasks.Select(static task => task.machineToGet))];
    }
}
