/*
 * Walks the tree of conditions depth first to list them, find one by its ID or give out IDs.
 */
namespace Kr.Mission;

public abstract partial class KrMissionCondition
{
    /// <summary>Adds all below it, each before its own children.</summary>
    public void GetAllChildConditions(List<KrMissionCondition> list, bool includeSelf)
    {
        if (includeSelf) list.AddIfNotContained(this);
        foreach (KrMissionCondition child in conditions) child.GetAllChildConditions(list, includeSelf: true);
    }

    /// <summary>
    /// Looks at itself, then its actions if asked, then each child's branch. The first match wins,
    /// and null means none.
    /// </summary>
    public KrMissionStructureObject? GetStructureObjectByID(string id, bool searchActions)
    {
        if (UID == id) return this;
        KrMissionAction? action = searchActions ? initActions.Concat(fullfillActions).FirstOrDefault(HasID) : null;
        if (action) return action;
        foreach (KrMissionCondition child in conditions)
        {
            KrMissionStructureObject? below = child.GetStructureObjectByID(id, searchActions);
            if (below) return below;
        }
        return null;

        bool HasID(KrMissionAction action) => action.UID == id;
    }

    /// <summary>
    /// The mission's counter is passed by reference, so all conditions draw on the same one.
    /// Actions are included even when setChildren is false, which UpdateMetaData uses because it
    /// visits the children itself.
    /// </summary>
    public void SetUID(bool forceOverride, bool setChildren)
    {
        metaData.uid = NextUID(UID, "C", forceOverride, ref Mission.metaData.conditionIncrement);
        foreach (KrMissionAction action in (IEnumerable<KrMissionAction>)[.. initActions, .. fullfillActions])
        {
            action.Mission = Mission;
            action.SetUID(forceOverride);
        }
        if (setChildren) foreach (KrMissionCondition child in conditions) child.SetUID(forceOverride, setChildren: true);
    }
}
