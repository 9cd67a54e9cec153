using System.Collections;
using System.Globalization;
using Kr.VisualFx;

namespace Kr.Mission;

/// <summary>Sets the time of day, and may stop it there for a while.</summary>
public sealed class KrActionSetDaytime : KrLastingMissionAction
{
    public bool instant = true;
    public bool useCustomDaytime;
    public KrPartOfTheDay partOfTheDay = KrPartOfTheDay.Noon;

    /// <summary>A share of the day, from midnight.</summary>
    public float customDaytime;
    public bool stopDaytimeChange;

    /// <summary>This action has stopped the day and not let it go on yet.</summary>
    private bool hasStoppedDaytimeChange;

    public KrActionSetDaytime() => lifespan = KrMissionObjectLifespan.SubmissionEnd;

    public override string InfoText => customDaytime.ToString(CultureInfo.InvariantCulture);

    public override IEnumerator DoAction()
    {
        KrVisualFxSystem effects = KrVisualFxSystem.Instance;
        if (useCustomDaytime) effects.SetDaytime(customDaytime, instant);
        else effects.SetDaytime(partOfTheDay, instant);
        effects.RenderAllCubemaps();
        if (stopDaytimeChange) hasStoppedDaytimeChange |= effects.AnimateDayTime;
        else hasStoppedDaytimeChange = false;
        effects.AnimateDayTime = !stopDaytimeChange;
        yield break;
    }

    protected override void Undo()
    {
        if (!hasStoppedDaytimeChange) return;
        hasStoppedDaytimeChange = false;
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.AnimateDayTime = true;
    }

    /// <summary>A day that went on when its step was over has come further since: it goes on where the game was saved.</summary>
    protected override bool RunsAgainAfterLoading => !stopDaytimeChange || IsParentActive || IsStillToEnd;
}
