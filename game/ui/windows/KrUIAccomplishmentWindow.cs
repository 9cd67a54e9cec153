using System.Collections;

namespace Kr.UI;

/// <summary>A banner that celebrates something and goes by itself. It waits on real time, so that a pause doesn't hold it up.</summary>
public sealed partial class KrUIAccomplishmentWindow : KrUIWindow<KrUIAccomplishmentWindow.KrUIAccomplishmentWindowData>
{
    /// <summary>Seconds. Every banner appears, stays, and leaves.</summary>
    public float fadeDuration = 0.5f;
    public float waitDuration = 2;

    /// <summary>An achievement first shows that there is one, and then which.</summary>
    public float ani01ToDefaultDuration = 0.25f;
    public float wait01Duration = 1;
    public float ani02ToDefaultDuration = 0.5f;
    public float ani02ToHighlightDuration = 0.25f;
    public float wait02Duration = 2;
    public float ani01ToHighlightDuration = 0.5f;

    /// <summary>Money that was earned is shown longer.</summary>
    public float missionFadeDuration = 0.25f;
    public float missionWait01Duration = 1;
    public float missionWait01DurationLong = 2;
    public float missionWait02Duration = 1;

    private KrAccomplishmentType currentType;

    /// <summary>An achievement whose name has not been seen is shown again.</summary>
    public override bool Requeue =>
        currentType == KrAccomplishmentType.Achievement && achievementAniControl02.CurrentState != KrUIAnimation.State.Highlight;

    /// <summary>A mission goes on only when its banners and dialogues were seen; a row of achievements must not hold it up.</summary>
    protected override bool CanWait(KrUIAccomplishmentWindowData data) => data.type == KrAccomplishmentType.Achievement;

    /// <summary>A ring of buttons lies where the banner would.</summary>
    protected override bool MayShow(KrUIAccomplishmentWindowData data) =>
        KrUIWindowController.Instance.contextMenu is not { } ring || !ring || ring.IsClosed;

    protected override void OpenWindow(KrUIAccomplishmentWindowData data)
    {
        currentType = data.type;
        switch (data.type)
        {
            case KrAccomplishmentType.Location:
                ShowLocation(data.location!);
                StartRoutine(PlayLocation());
                break;
            case KrAccomplishmentType.Achievement:
                ShowAchievement(data.achievement!, data.unlockedLevel);
                StartRoutine(PlayAchievement());
                break;
            case KrAccomplishmentType.MissionState:
                finishedCallback = data.finishedCallback;
                ShowMissionState(data);
                StartRoutine(PlayMissionState(data.missionStateReward == 0 ? missionWait01Duration : missionWait01DurationLong));
                break;
        }
    }

    private IEnumerator PlayLocation()
    {
        yield return Move(locationAniControl01, KrUIAnimation.State.Default, fadeDuration);
        yield return Wait.RealSeconds(waitDuration);
        yield return Move(locationAniControl01, KrUIAnimation.State.Highlight, fadeDuration);
        Close(requeue: false);
    }

    private IEnumerator PlayAchievement()
    {
        yield return Move(achievementAniControl01, KrUIAnimation.State.Default, ani01ToDefaultDuration);
        yield return Wait.RealSeconds(wait01Duration);
        yield return Move(achievementAniControl02, KrUIAnimation.State.Default, ani02ToDefaultDuration);
        yield return Move(achievementAniControl02, KrUIAnimation.State.Highlight, ani02ToHighlightDuration);
        yield return Wait.RealSeconds(wait02Duration);
        yield return Move(achievementAniControl01, KrUIAnimation.State.Highlight, ani01ToHighlightDuration);
        Close(requeue: false);
    }

    private IEnumerator PlayMissionState(float seconds)
    {
        yield return Move(missionAniControl01, KrUIAnimation.State.Default, missionFadeDuration);
        yield return Wait.RealSeconds(seconds);
        yield return Move(missionAniControl01, KrUIAnimation.State.Highlight, missionFadeDuration);
        yield return Wait.RealSeconds(missionWait02Duration);
        Close(requeue: false);
    }

    private static IEnumerator Move(KrUIAnimationControl control, KrUIAnimation.State state, float seconds)
    {
        bool isThere = false;
        control.StartAnimation(state, () => isThere = true, seconds);
        while (!isThere) yield return null;
    }

    /// <summary>Whatever ends a banner, its callback runs.</summary>
    protected override void CloseWindow()
    {
        StopAllRoutines();
        HideAll();
        Action? finished = finishedCallback;
        finishedCallback = null;
        finished?.Invoke();
        currentType = KrAccomplishmentType.None;
        DeactivateWindow();
    }
}
