using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.TrafficSystem;

namespace Kr.UI;

/// <summary>Writes where a mission is played and, as soon as that is known, how far it is to drive, such as "Lakeside, 1.2 km".</summary>
internal sealed class PlaceOfMission(Text label)
{
    private KrMissionMetaData? shown;

    public void Show(KrMissionMetaData mission)
    {
        string region = mission.evoStages.Count > 0 ? KrTextManager.GetTranslation(mission.evoStages[0]) : "";
        KrMachine? machine = KrMachineManager.CurrentMachine;
        KrConstructionSite? site = MissionFacts.SiteOf(mission);
        bool hasWay = site && machine;
        if (mission != shown || !hasWay) label.Content = region; // otherwise the last distance stays until it is measured anew
        shown = mission;
        if (!hasWay) return;
        GuidedWay.Measure(machine!.GetPosition(), site!.Transform.Position, metres =>
        {
            if (mission == shown && label) label.Content = Describe(region, metres);
        });
    }

    private static string Describe(string region, float metres)
    {
        string distance = KrText.missions_distance.Translate(metres / 1000);
        return region.Length > 0 ? $"{region}, {distance}" : distance;
    }
}
