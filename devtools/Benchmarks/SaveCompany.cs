/*
 * Times the writing of a well filled profile. SetUp empties the first slot, makes it active and
 * fills it with machine statistics and finished conditions, which each Run then serializes again.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Groundwork.Benchmarks;

/// <summary>Saving a long game, with its backup and with the disk's own time.</summary>
internal class SaveCompany : Benchmark
{
    public override string Name => "save";

    public override int Samples => 100;

    public override void SetUp()
    {
        new SceneObject("Economy").Add<KrEconomyManager>();
        KrManagerBase.managerList = [new SceneObject("Company").Add<FullCompany>()];
        KrProfileManager.Init();
        KrProfileManager.DeleteProfile(KrProfileSlot.Slot01);
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrProfile profile = KrProfileManager.ActiveProfile;
        for (int i = 1; i <= 70; i++) profile.GetMachineStats((KrMachine.MachineID)i);
        // Gives 1,000 different entries, 50 missions of 4 steps with 5 tasks: number 37 is mission
        // 1, step 3, task 2.
        for (int i = 0; i < 1000; i++)
            profile.IncreaseFinishedConditions($"Mission {i / 20}", $"Step {i / 5 % 4}", $"Task {i % 5}", 60, KrMachineCategory.None);
        // Saves once beforehand, so that the first measured save already follows another.
        KrSerializableObjectManager.SerializeProfile();
    }

    protected override void Run() => KrSerializableObjectManager.SerializeProfile();
}
