/*
 * Compares the offers of a young company by duration, pay per minute and experience, so that no
 * choice is pointless. Both tests pick plans by their Record, build each one and go on with the
 * metaData of its KrMission. The metaData supplies the minutes and the required machine functions,
 * while fee and experience are looked up again in the plan whose Id equals missionID. One test
 * compares the first jobs pair by pair; the other splits contracts by whether the starting
 * machines can do them.
 */
using Kr;
using Kr.Content.Machines;
using Kr.Content.Missions;
using Kr.MachineSystem;
using Kr.Mission;

namespace Content.Tests;

/// <summary>What a company can choose from after its first job.</summary>
public sealed class FirstOffersTests
{
    [Fact]
    public void Each_of_the_first_jobs_is_better_than_any_other_in_something()
    {
        KrMissionMetaData[] jobs = [.. AllMissions.Plans.Where(IsAmongTheFirst)
            .Select(static plan => plan.Build().Get<KrMission>()!.metaData)];
        // With no job or only one, the loops below would compare nothing and pass.
        Assert.True(jobs.Length >= 3, $"only {jobs.Length} jobs to choose from");
        foreach (KrMissionMetaData job in jobs)
            foreach (KrMissionMetaData other in jobs.Where(other => other != job))
                Assert.True(IsBetterInSomething(job, other), $"nobody would choose {Describe(job)} beside {Describe(other)}: "
                    + "let it be shorter, or give more for each minute or more experience");
    }

    private static string Describe(KrMissionMetaData job) =>
        $"{job.missionID} ({job.timePrediction} minutes, {PayPerMinute(job):0} a minute, {ExperienceOf(job)} experience)";

    /// <summary>For a dozer and a roller that he had to buy, the player got less than with the digger that he had.</summary>
    [Fact]
    public void Whoever_buys_machines_for_a_job_earns_more_with_it()
    {
        KrMissionMetaData[] jobs = [.. AllMissions.Plans
            .Where(static plan => plan.Record.missionType == KrMissionType.Contract && plan.Record.evoStages.Contains(KrEVOStage.EVO1))
            .Select(static plan => plan.Build().Get<KrMission>()!.metaData)];
        ILookup<bool, KrMissionMetaData> byFleet = jobs.ToLookup(IsForFirstFleet);
        // A lookup gives an empty group for a missing key, and Max or Min would then throw, so
        // both groups are checked first.
        Assert.All([byFleet[true], byFleet[false]], Assert.NotEmpty);
        // The ranges may not even touch: the best paid job for the first fleet must stay below the
        // worst paid of the others.
        Assert.True(byFleet[true].Max(PayPerMinute) < byFleet[false].Min(PayPerMinute));
    }

    private static bool IsForFirstFleet(KrMissionMetaData job)
    {
        KrMachine.MachineData[] fleet = [.. Catalogue.Create().Where(static machine =>
            AllMachines.Definitions.Any(known => known.Id == machine.machineID && known.Row.InFirstFleet > 0))];
        // Different machines may cover different functions, and a job that requires none counts as
        // one for the first fleet.
        return job.RequiredMachineFunctions.TrueForAll(work => Array.Exists(fleet, machine => machine.HasFunctionCategory(work)));
    }

    /// <summary>
    /// The list pattern matches exactly one required mission, the tutorial; a job that needs a
    /// second one is left out.
    /// </summary>
    private static bool IsAmongTheFirst(MissionPlan plan) => plan.Record is
    {
        neededPlayerLevel: <= 1, missionType: KrMissionType.Contract or KrMissionType.Special or KrMissionType.Event,
        requiredPlayedMissions: [KrMissionManager.START_TUTORIAL_ID],
    };

    /// <summary>
    /// All comparisons are strict, so equal jobs fail. With equal experience, 500 for 10 minutes
    /// and 600 for 12 both pay 50 a minute: the shorter job passes, the longer one has nothing
    /// better and fails.
    /// </summary>
    private static bool IsBetterInSomething(KrMissionMetaData job, KrMissionMetaData other) =>
        job.timePrediction < other.timePrediction || PayPerMinute(job) > PayPerMinute(other) || ExperienceOf(job) > ExperienceOf(other);

    /// <summary>Without what the material costs.</summary>
    private static float PayPerMinute(KrMissionMetaData job) =>
        AllMissions.Plans.First(plan => plan.Id == job.missionID).Fee / (float)job.timePrediction;

    /// <summary>
    /// First throws if no plan has this id, so a mission's missionID must equal the Id of its plan.
    /// </summary>
    private static int ExperienceOf(KrMissionMetaData job) => AllMissions.Plans.First(plan => plan.Id == job.missionID).Experience;
}
