using Kr.Content.Machines;
using Kr.Content.Roads;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions.Lessons;

/// <summary>The three machines that rebuild a road, one after the other on a short lane. The hopper comes full.</summary>
internal sealed class OffOnFlat : Lesson
{
    /// <summary>Where the machines begin, and the way along the lane.</summary>
    private const float Start = -16, Along = 90;

    /// <summary>From the middle of the lane to that of a drum along its edge: a second pass takes the rest.</summary>
    private const float Edge = 0.45f;

    /// <summary>Where they wait afterwards, away from the street.</summary>
    private const float Aside = 8;

    private static readonly Lane lane = new("OffOnFlat", Vector3.Zero, Width: 2.6f, Length: 16, Turn: Along);

    public override string Id => "Tutorial_50x25_RoadWorks_01";

    public override string? Site => "EVO1_Tutorial_002";

    protected override IEnumerable<MachineDefinition> Machines => Family(static machine =>
        machine.Id is Pelgar_K20_ColdPlaner or Pelgar_F60_AsphaltPaver or Pelgar_R14_AsphaltCompactor);

    public override Step[][] Parts =>
    [
        [
            Happens([.. Tidy(), Lend(Pelgar_K20_ColdPlaner, Edge), Hedda(KrText.OffOnFlat_off)]),
            Guide(Menu(Pelgar_K20_ColdPlaner, Function.Machine_ActivateMilling, KrText.OffOnFlat_mill))
            & Mill(lane).Opens(RoadCoach.SwitchingOn(KrText.OffOnFlat_mill)),
            Happens(PutAside(Pelgar_K20_ColdPlaner, 8), Lend(Pelgar_F60_AsphaltPaver), Fill(Pelgar_F60_AsphaltPaver, 1),
                Hedda(KrText.OffOnFlat_on)),
            Guide(
                Menu(Pelgar_F60_AsphaltPaver, Function.Machine_ExtendPrerequisiteComponents, KrText.OffOnFlat_widen),
                Menu(Pelgar_F60_AsphaltPaver, Function.Machine_ActivatePaving, KrText.OffOnFlat_pave))
            & Pave(lane).Opens(RoadCoach.SwitchingOn(KrText.OffOnFlat_pave, widen: KrText.OffOnFlat_widen)),
            Happens(PutAside(Pelgar_F60_AsphaltPaver, -6), Lend(Pelgar_R14_AsphaltCompactor, Edge), Hedda(KrText.OffOnFlat_flat)),
            Guide(Menu(Pelgar_R14_AsphaltCompactor, Function.Machine_ActivateAshpaltCompacting, KrText.OffOnFlat_roll))
            & Smooth(lane).Opens(RoadCoach.SwitchingOn(KrText.OffOnFlat_roll)),
            Happens(Hedda(KrText.OffOnFlat_done)),
        ],
    ];

    /// <summary>The lane has to be free for the next machine.</summary>
    private static Act PutAside(KrMachine.MachineID machine, float along) => Bring(machine, new(along, Aside), Along, isLent: true);

    private static Act Lend(KrMachine.MachineID machine, float aside = 0) =>
        Bring(machine, new(Start, aside), Along, isLent: true, isEntered: true);
}
