/*
 * Has the player couple a tractor to a low loader, load a bulldozer, drive the train through three
 * places and unload again. The first part ends with the bulldozer on the trailer; the second
 * starts back in the tractor and repeats the ramp and bulldozer steps for the way down. Trailer,
 * Rider and Ramp are used by the setup and by the conditions alike, so a change of machine has to
 * suit both.
 */
using Kr.Content.Machines;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions.Lessons;

/// <summary>A bulldozer rides on a low loader, through a slalom.</summary>
internal sealed class Piggyback : Lesson
{
    /// <summary>
    /// The same two machines are brought, entered and named in the transport condition, while the
    /// tractor is the player's choice.
    /// </summary>
    private const KrMachine.MachineID Trailer = KR_SemiTrailer_LowLoader, Rider = TREVA_Z20_Dozer;

    /// <summary>One of the trailer's two ramps.</summary>
    private const int Ramp = 10;

    /// <summary>The share of its way at which nothing has to climb a step any more.</summary>
    private const float OnTheGround = 0.98f;

    /// <summary>Everything stands in a line along the site.</summary>
    private const float Line = -16, Along = 90;

    /// <summary>Where the trailer stands.</summary>
    private static readonly Vector2 waiting = new(-14, Line);

    /// <summary>
    /// Used in full for driving the bulldozer up or down, and halved to 0.4 for changing seats.
    /// </summary>
    private const float MINUTES_OF_A_RIDE = 0.8f;

    public override string Id => "Tutorial_75x50_LowLoader_01";

    /// <summary>
    /// A machine qualifies by having a coupling job, since the first thing asked of it is to
    /// connect the trailer.
    /// </summary>
    protected override IEnumerable<MachineDefinition> Machines =>
        Family(static machine => machine.Row.Jobs.Any(static job => job.category == KrMachineCategory.Coupling));

    /// <summary>
    /// All three machines face along the line, with the bulldozer at -31, the trailer at -14 and
    /// the tractor at 0. So the bulldozer has the trailer ahead of it, and the tractor stands in
    /// front of both. The ramps count as down from 0.98 to 1 and as up from 0 to 0.1, and they have
    /// to be up before the slalom begins.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens([
                .. Tidy(),
                Bring(Rider, new(-31, Line), Along, isLent: true),
                Bring(Trailer, waiting, Along, isLent: true),
                Lend(new(0, Line), Along), Hedda(KrText.Piggyback_begin)]),
            MenuOfChosen(Function.Machine_ConnectCoupling, KrText.Piggyback_couple).Opens(ShowTheTrailer()),
            Steps.Move(Trailer, Ramp, OnTheGround, 1).Opens(Hint(KrText.Piggyback_rampsDown)),
            Seat(Rider).Opens(Hint(KrText.Piggyback_dozer)),
            Carry(KrConditionTransportObject.Direction.Load, KrText.Piggyback_driveUp),
        ],
        [
            SeatOfChosen(KrText.Piggyback_tractor),
            Steps.Move(Trailer, Ramp, 0, 0.1f).Opens(Hint(KrText.Piggyback_rampsUp)),
            Go(new(17, Line + 6), KrText.Piggyback_slalom),
            Go(new(27, Line + 20), KrText.Piggyback_slalom),
            Go(new(10, Line + 32), KrText.Piggyback_slalom),
            Steps.Move(Trailer, Ramp, OnTheGround, 1).Opens(Hint(KrText.Piggyback_rampsDown)),
            Seat(Rider).Opens(Hint(KrText.Piggyback_dozer)),
            Carry(KrConditionTransportObject.Direction.Unload, KrText.Piggyback_release),
            Happens(Hedda(KrText.Piggyback_done)),
        ],
    ];

    /// <summary>It stands behind the player's back.</summary>
    private static Act ShowTheTrailer() =>
        Coaches.Coach(new KrMissionHint(KrText.Piggyback_couple, static _ => true) { Goal = static task => When.OnSite(task, waiting) });

    private static Step Carry(KrConditionTransportObject.Direction direction, KrText hint) =>
        Step.Of<KrConditionTransportObject>("Carry", MINUTES_OF_A_RIDE, condition =>
        {
            // Only the direction differs between loading and unloading; transporter and load stay
            // the same.
            condition.direction = direction;
            condition.transporter.machineID = Trailer;
            condition.machineToLoad.machineID = Rider;
        }).Opens(Hint(hint));

    private static Step SeatOfChosen(KrText hint) => Step.Of<KrConditionCurrentMachine>("Seat", MINUTES_OF_A_RIDE / 2, static condition =>
    {
        // Seat needs a fixed machine, but the tractor varies, so the condition refers to the
        // selected one.
        condition.selectionType = KrMissionMachineSelection.SelectedMachine;
        condition.showIndicator = true;
    }).Opens(Hint(hint));
}
