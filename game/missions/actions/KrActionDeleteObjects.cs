using System.Collections;

namespace Kr.Mission;

/// <summary>Takes away things that the mission has put on the site.</summary>
public sealed class KrActionDeleteObjects : KrMissionAction
{
    /// <summary>The uids of <see cref="KrActionLoadObject"/>.</summary>
    public List<string> guids = [];

    /// <summary>Also what the steps so far have left standing, poured or paved: the finished site takes its place.</summary>
    public bool clearsStages;

    public override IEnumerator DoAction()
    {
        if (clearsStages) foreach (KrSubmission step in Mission.submissions) Clear(step);
        foreach (string uid in guids)
        {
            if (Mission.GetConnectedObject(uid) is var thing && thing)
            {
                KrActionLoadObject.Highlight(thing, isOn: false);
                string what = thing.Get<KrCargoObject>() is { Enabled: true } ? "Removed cargo object" : "Deleted object";
                Mission.RemoveObjectConnection(thing, removeObject: true, deleteObject: true, isEditorDelete: false);
                if (KrMissionManager.Instance.debugLoadDelete) Log.Info($"{DebugHeader}{what}. GUID: {uid}.");
            }
            KrCargoManager.Instance.DestroyCargoObject(uid);
        }
        yield break;
    }

    public override IEnumerator OnRestore() => DoAction();

    private static void Clear(KrSubmission step)
    {
        step.UnloadOptimizedMesh();
        var tasks = new List<KrMissionCondition>();
        step.GetAllChildConditions(tasks);
        foreach (KrConditionConcrete poured in tasks.OfType<KrConditionConcrete>()) poured.DestroyFinalState();
        foreach (KrConditionRoadWorks paved in tasks.OfType<KrConditionRoadWorks>()) paved.RemoveRoad();
    }
}
