using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using InputElement = Kr.UI.KrUIVirtualInput.InputElement;

namespace Kr.Mission;

/// <summary>
/// Looks on while the player works, and tells what comes next as long as that isn't plain. Whoever has done something often enough is told
/// again only when stuck.
/// </summary>
public sealed class KrActionCoach : KrLastingMissionAction, IKrContextMenuItemValidator
{
    /// <summary>Seconds between two looks, and while a lever is pushed that is to be let go in time.</summary>
    private const float Pause = 0.25f, ShortPause = 0.1f;

    /// <summary>Seconds that a situation must last before something is said, so that hints don't flicker.</summary>
    private const float Moment = 0.5f;

    /// <summary>The same where each lever is taught: nobody knows there how to go on.</summary>
    private const float ShortMoment = 0.2f;

    /// <summary>The same for what the player has done before without being asked.</summary>
    private const float Stuck = 9;

    /// <summary>Seconds after which who does nothing seems not to know what is next, and in which one reads a hint.</summary>
    private const float Hesitates = 2, Read = 10;

    /// <summary>So many times the player is told at once.</summary>
    private const int Lessons = 2;

    private static readonly Vector3 aboveGoal = new(0, 5, 0), aboveSpot = new(0, 0.4f, 0);

    private static readonly Color standPaint = new(1, 0.8f, 0, 1);

    /// <summary>Metres to a goal from which on the quick way there is named, too: at once, or after a long way.</summary>
    private const float Far = 400, StillFar = 100;

    /// <summary>Seconds after which a way is long: most lead round a fence that the player has tried to cross.</summary>
    private const float LongWay = 25;

    /// <summary>How much smaller the sign over a spot is, seen from as many metres as a digger's driver sees it.</summary>
    private const float SpotSize = 0.25f, SeenFrom = 14;

    private readonly List<KrMissionHint> hints = [];

    /// <summary>
    /// Finds the company's machine that the hints name where another than the usual one for the job does it sooner. Lists of machines begin
    /// with it, too.
    /// </summary>
    public Func<KrMissionCondition, KrMachine.MachineData?>? findMachine;

    /// <summary>One is due at a time, apart from those that come first.</summary>
    public IReadOnlyList<KrMissionHint> Hints => hints;

    /// <summary>Decides what is next while none of the hints is due.</summary>
    public IKrHintGuide? guide;

    /// <summary>
    /// Each lever is learned here. What is done is taken back at once, or the player overdoes it, and what comes next is always said: there
    /// are many levers, and none explains itself.
    /// </summary>
    public bool teachesLevers;

    /// <summary>Its guide also knows what comes after the task. It tells that until another coach begins.</summary>
    public bool leadsOn;

    /// <summary>Those at work, the earliest first.</summary>
    private static readonly List<KrActionCoach> coaches = [];

    /// <summary>The place on which a machine has to stand is painted on the ground.</summary>
    public static bool MarksStand => coaches.Exists(static coach => coach.shown is { Stand: not null, IsRoomy: false });

    /// <summary>The player is being told where something has to go first, and by which key.</summary>
    public static bool Aims => coaches.Exists(static coach => coach.shown is { IsAim: true });

    /// <summary>The player is being told which key brings a crane's arm past what stands in its way.</summary>
    public static bool LeadsArmPast => coaches.Exists(static coach => coach.shown is { LeadsArmPast: true });

    /// <summary>Somebody tells the player each thing to do for the task.</summary>
    public static bool LooksOnAt(KrMissionCondition task) => coaches.Exists(coach => coach && coach.ParentCondition == task);

    /// <summary>How often each was told in each machine: who has got a truck's crane ready may never have sat in a larger one.</summary>
    private readonly Dictionary<(KrMachine? Seat, KrText Text), int> lessons = [];
    private Routine? watch;
    private Word? due, shown, told; // what comes next, what the banner says, and what it said last

    /// <summary>Those that have failed. That is logged once, and the others go on.</summary>
    private readonly HashSet<object> broken = [];
    private KrUIOverlayWindow.KrUIOverlayWindowData? banner;
    private SceneObject? sign, paint;
    private double dueSince, movedAt, toldAt;
    private bool namesQuickWay;

    /// <summary>The machine in which the player sat at the last look.</summary>
    private KrMachine? seat;

    public override string InfoText => hints.Count + " hints";

    public override bool ExecuteOnSkipOverride => false;

    /// <summary>Menus stop the game.</summary>
    public override bool UpdateOnGamePausedOverride => hints.Exists(static hint => hint.Word.IsForMenu);

    public override void GetUsedLocaKeys(Dictionary<string, List<KrText>> map) =>
        hints.ForEach(hint => NoteText(map, hint.Text));

    public void Tell(params KrMissionHint[] more) => hints.AddRange(more);

    public override IEnumerator DoAction()
    {
        Undo();
        if (coaches.Find(static one => one && one.leadsOn) is var last && last) last.Undo();
        coaches.Add(this);
        if (KrUIManager.Instance) KrUIManager.RegisterContextMenuValidator(this, disableHUD: false);
        watch = StartRoutine(Watch());
        yield break;
    }

    private IEnumerator Watch()
    {
        while (ParentCondition is { } task && task)
        {
            Look(task);
            yield return Wait.RealSeconds(teachesLevers || shown is { IsAim: true } ? ShortPause : Pause); // menus stop the game's time
        }
    }

    private void Look(KrMissionCondition task)
    {
        if (KrAdministration.GameLoading && namesQuickWay) Show(null); // he goes it
        if (KrAdministration.CinematicActive || KrAdministration.GameLoading) return;
        if (banner is not null && !KrUIWindowController.HasOverlayWindow(banner)) TakeBack(); // a film had something to say
        KrMachine? machine = KrMachineManager.CurrentMachine;
        Decide(task, machine);
        float moment = teachesLevers && shown is null ? ShortMoment : Moment; // a swinging bucket is over a truck now and then
        if (AreSame(due, shown) || DueFor >= moment) due?.Draw?.Invoke();
        if (AreSame(due, shown))
        {
            KeepShowing();
            return;
        }
        if (machine != seat) Show(null); // that was for the machine he has left
        seat = machine;
        bool knowsOn = IsKnown && Clock.UnscaledNow - movedAt < Hesitates;
        if (DueFor >= (knowsOn ? Stuck : moment)) Show(due);
        else if (IsOutdated) Show(null);
    }

    /// <summary>Finds what is due now, and since when.</summary>
    private void Decide(KrMissionCondition task, KrMachine? machine)
    {
        Word? now = HasTheWord ? Next(task) : null;
        if (!machine || !machine.IsAtRest) movedAt = Clock.UnscaledNow;
        if (machine == seat && WorksOnInstead(now)) now = null;
        if (!AreSame(now, due)) dueSince = Clock.UnscaledNow;
        due = now;
    }

    /// <summary>Seconds for which the same has been due.</summary>
    private double DueFor => Clock.UnscaledNow - dueSince;

    /// <summary>The player has been told often enough in this machine.</summary>
    private bool IsKnown =>
        !teachesLevers && due is { IsLesson: true, Text: var text } && lessons.GetValueOrDefault((seat, text)) >= Lessons;

    /// <summary>What is shown has to go before it is time for what is due.</summary>
    private bool IsOutdated => IsKnown
        || shown is { IsAim: true } && DueFor >= ShortPause // a hook that swings comes back
        || teachesLevers && shown is { IsLesson: true } // that is done
        || due is null && TellsWayOut; // two keys at once would contradict each other

    /// <summary>The same is due as before, perhaps at another place or with a quicker way there.</summary>
    private void KeepShowing()
    {
        shown = due;
        MoveSign();
        if (namesQuickWay == NeedsQuickWay(shown)) return;
        namesQuickWay = !namesQuickWay;
        banner!.controls = NamedControls;
        KrUIWindowController.Instance.overlayWindow.FillAnew();
    }

    /// <summary>He has read which other machine to take, and goes on with his own. The banner would only hide its tool.</summary>
    private bool WorksOnInstead(Word? next) => next is { IsForOtherMachine: true } && AreSame(next, told)
        && Clock.UnscaledNow - toldAt >= Read && Clock.UnscaledNow - movedAt < Stuck;

    private static bool AreSame(Word? one, Word? other) => one is { } word ? other is { } last && word.SaysAs(last) : other is null;

    /// <summary>Of those that say the same for steps side by side, one speaks until its step is done.</summary>
    private bool HasTheWord => coaches.Find(other => other && SaysTheSame(other)) == this;

    private bool SaysTheSame(KrActionCoach other) => guide?.GetType() == other.guide?.GetType()
        && hints.Select(static hint => hint.Text).SequenceEqual(other.hints.Select(static hint => hint.Text));

    /// <summary>What the player should do now; nothing while he knows best.</summary>
    public Word? Next(KrMissionCondition task)
    {
        Word? next = guide is null ? null : Ask(guide, task); // in any case: it also tells the machine where to go
        Word? found = FindDue(task, comesFirst: true) ?? FindDue(task, comesFirst: false) ?? next;
        bool isWay = found is { Goal: not null, IsAim: false };
        if (!isWay && TellsWayOut) return null;
        return LooksThroughMachines && found is { LeadsToList: true } ? KrText.Hint_inTheList : found; // that key closes it as well
    }

    private Word? FindDue(KrMissionCondition task, bool comesFirst)
    {
        foreach (KrMissionHint hint in hints)
            if (hint.ComesFirst == comesFirst && Ask(hint, task) is { } word) return word;
        return null;
    }

    private static bool TellsWayOut => KrMachineManager.CurrentMachine is { } machine && machine.TellsWayOut;

    /// <summary>Whoever fails is silent, and the others still speak.</summary>
    private Word? Ask(IKrHintGuide asked, KrMissionCondition task)
    {
        try { return asked.Look(task); }
        catch (Exception failure)
        {
            Report(asked, failure);
            asked.Forget();
            return null;
        }
    }

    private void Report(object asked, Exception failure)
    {
        if (broken.Add(asked)) Log.Error($"A hint of {Object.Path} failed: {failure}", this);
    }

    private static bool LooksThroughMachines =>
        KrUIWindowController.ActiveQuickSelectionType() == KrUIQuickSelection.QuickSelectionType.Machine;

    private void Show(Word? next)
    {
        if (AreSame(next, shown)) return;
        TakeBack();
        if (next is not { } word) return;
        shown = told = word;
        toldAt = Clock.UnscaledNow;
        lessons[(seat, word.Text)] = lessons.GetValueOrDefault((seat, word.Text)) + 1;
        string names = word.Detail;
        namesQuickWay = NeedsQuickWay(word);
        KrUIVerticalAlignment edge = word.IsForMenu ? KrUIVerticalAlignment.Bottom : KrUIVerticalAlignment.Top;
        banner = new(() => word.Text.Translate(names) + QuickWay, edge)
        {
            belongsToMenu = word.IsForMenu,
            controls = NamedControls,
        };
        KrUIWindowController.ShowOverlayWindow(banner);
        if (word.Control != InputElement.None) KrUIManager.EnableVirtualInputHighlight(word.Control, showOverlayText: false);
        if (word.Goal is not { } goal || !ParentCondition) return;
        sign = KrMissionHelper.CreateIndicator(Transform, goal + (word.IsSpot ? aboveSpot : aboveGoal), Quaternion.Identity);
        if (word.Stand is { } corners) PaintStand(corners, ParentCondition.Transform);
        if (!word.IsSpot) KrUIManager.LeadPlayer(goal); // a spot is in sight
        else MoveSign();
    }

    private void PaintStand(Func<List<Vector3>> corners, Transform task)
    {
        try { paint = KrAreaMarkerHelper.CreateLines(corners(), task, standPaint); }
        catch (Exception failure) { Report(corners.Method, failure); }
    }

    private string QuickWay => namesQuickWay ? "\n" + KrText.Hint_quickWay.Translate(KrText.jumpToLocation.Translate()) : "";

    private string[] NamedControls => [.. shown!.Value.Controls, .. namesQuickWay ? KrText.Hint_quickWay.Controls : []];

    private bool NeedsQuickWay(Word? word) => word is { Goal: { } goal, IsSpot: false } && IsQuickerByMap(goal);

    /// <summary>The goal is far away, and the map offers to bring the machine there: to the mission's site, or to a known place.</summary>
    private bool IsQuickerByMap(Vector3 goal)
    {
        if (KrMachineManager.CurrentMachine is not { } driven || !driven.CanBeDelivered) return false;
        float far = DueFor < LongWay ? Far : StillFar;
        if (KrUtil.Distance2d(driven.GetPosition(), goal) < far || !KrLocationManager.Instance) return false;
        foreach (KrLocation place in KrLocationManager.Instance.staticLocations.Values)
            if (place.Discovered && place.VisibleOnMap && place.ContainsPosition(goal)) return true;
        return Mission && Mission.location is { } site && site.ContainsPosition(goal);
    }

    /// <summary>Each bite leaves another spot for the next one, and the way to a truck's side leads along a line.</summary>
    private void MoveSign()
    {
        if (shown is not { Goal: { } goal } word || !sign) return;
        sign.Transform.Position = goal + (word.IsSpot ? aboveSpot : aboveGoal);
        if (word.IsSpot) sign.Transform.LocalScale = new(SpotSize * MathF.Max(1, DistanceOfView(sign.Transform.Position) / SeenFrom));
    }

    private static float DistanceOfView(Vector3 place) =>
        Camera.Main is var view && view ? Vector3.Distance(view.Transform.Position, place) : 0;

    private void TakeBack()
    {
        if (shown is not { } word || !KrUIManager.Instance) return;
        KrUIWindowController.CloseOverlayWindow(banner!);
        if (word.Control != InputElement.None) KrUIManager.DisableVirtualInputHighlight(word.Control, closeOverlay: false);
        if (word is { Goal: not null, IsSpot: false }) KrUIManager.EndLead();
        if (sign) sign.Destroy();
        if (paint) paint.Destroy();
        sign = paint = null;
        banner = null;
        shown = null;
        namesQuickWay = false;
    }

    /// <summary>Whoever opens the menu sees which entry is next, also when the hint isn't told any more.</summary>
    public KrUIContextMenu.ContextMenuState CheckContextMenuItemState(KrUIContextMenu.KrUIContextMenuItem item) =>
        due is { } word && word.IsDoneBy(item.Function)
            ? KrUIContextMenu.ContextMenuState.Highlighted : KrUIContextMenu.ContextMenuState.Enabled;

    public void ExecuteContextMenuItem(KrUIContextMenu.KrUIContextMenuItem item) { }

    protected override void Undo()
    {
        watch?.Stop();
        watch = null;
        coaches.RemoveAll(coach => !coach || coach == this);
        KrUIManager.UnregisterContextMenuValidator(this, enableHUD: false);
        guide?.Forget();
        due = null;
        Show(null);
    }

    protected override bool RunsAgainAfterLoading => IsParentActive || OutlastsTask && !leadsOn;
}
