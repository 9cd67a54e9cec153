using System.Collections;

namespace Kr.Mission;

/// <summary>
/// The work is done: fence, cabins and dug earth give way to the land that was there before, so that the last flight shows what has been
/// built as it will stay. Nothing that needs the site's ground may come behind it.
/// </summary>
public sealed class KrActionTidyUp : KrMissionAction
{
    public override IEnumerator DoAction()
    {
        if (Mission.site) Mission.site.TidyUp();
        yield break;
    }

    /// <summary>A mission that goes on has been given its fence and its ground again.</summary>
    public override IEnumerator OnRestore() => DoAction();
}
