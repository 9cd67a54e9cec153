/*
 * Feeds MissionCheck two deliberately broken plans and checks the faults it reports. One can be
 * built, so FindFaults goes through the finished mission and has to pair each misspelt name with
 * the known one. The other fails while its steps are being made, so Build must give back a fault
 * and no mission.
 */
using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Content.World;
using Kr.Mission;

namespace Content.Tests;

public class MissionCheckTests
{
    /// <summary>Each with the one that is meant.</summary>
    private static readonly (string Wrong, string Right)[] names =
    [
        ("EVOI_GameStart_25x25_O4", "EVOI_GameStart_25x25_04"), ("EVOI_Landscap_25x25_01", "EVOI_Landscape_25x25_01"),
        ("Expansion_EVOOII", "Expansion_EVOII"), ("Tree_Crago", "Tree_Cargo"), ("Palet_Sod_01", "Pallet_Sod_01"),
        ("drumLargeCable_01", "DrumLargeCable_01"), ("GravelPlantEV01", "GravelPlantEVO1"), ("HomebaseEVO", "HomebaseEVO1"),
    ];

    /// <summary>
    /// Uses each entry of names in one place: Record takes 0 to 2, Parts takes 3 to 7. A new pair
    /// in names needs a place here too, or the count at the end of the test fails.
    /// </summary>
    private sealed class Misspelt : MissionPlan
    {
        public override string Id => "EVOI_Landscape_25x25_01";

        public override string Site => "No such place";

        public override KrMissionMetaData Record => new()
        {
            evoStages = [KrEVOStage.EVO1], requiredPlayedMissions = [names[0].Wrong], unlockedMissions = [names[1].Wrong],
            nextMissionToStart = names[2].Wrong,
        };

        public override Step[][] Parts =>
        [
            [
                Steps.Set(names[3].Wrong, isOwn: false, (Vector3.Zero, 0)), Steps.Set(names[4].Wrong, isOwn: true, (Vector3.Zero, 0)),
                Steps.Store(1, names[5].Wrong, minutes: 1), Steps.Go(names[6].Wrong), Steps.Haul(1, "Tree_Cargo", names[7].Wrong),
            ],
        ];
    }

    /// <summary>It asks for the place while it is being made.</summary>
    private sealed class Impossible : MissionPlan
    {
        public override string Id => "EVOI_Landscape_25x25_01";

        public override string Site => "No such place";

        public override KrMissionMetaData Record => new();

        public override Step[][] Parts => [[Steps.Go(AllPlaces.Get("GravelPlantEVOX").Id)]];
    }

    /// <summary>The build ended with "code 134", and said nothing of the other missions.</summary>
    [Fact]
    public void A_mission_that_can_t_be_made_says_which_name_is_wrong()
    {
        string fault = Assert.Single(MissionCheck.Build(new Impossible(), out KrMission? mission));
        Assert.Contains("GravelPlantEVOX", fault);
        Assert.Null(mission);
    }

    [Fact]
    public void Each_misspelt_name_is_reported_with_the_one_that_is_meant()
    {
        List<string> faults = MissionCheck.FindFaults(new Misspelt().Build().Get<KrMission>()!);
        // The quotes are part of the search, because "HomebaseEVO" without them is also found
        // within "HomebaseEVO1".
        foreach ((string wrong, string right) in names)
            Assert.Single(faults, fault => fault.Contains($"\"{wrong}\"") && fault.Contains($"\"{right}\""));
        Assert.Single(faults, static fault => fault.Contains("\"No such place\""));
        // Eight names and the site make nine, so the rightly spelt "Tree_Cargo" must not raise a
        // fault.
        Assert.Equal(names.Length + 1, faults.Count);
    }
}
