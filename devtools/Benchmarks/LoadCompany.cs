using Kr.Persistence;

namespace Groundwork.Benchmarks;

/// <summary>Choosing a long game at the start menu, and reading its machines, cargo and mission.</summary>
internal sealed class LoadCompany : SaveCompany
{
    public override string Name => "load";

    protected override void Run()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        KrSerializableObjectManager.LoadMachineData();
        KrSerializableObjectManager.LoadCargoData();
        KrSerializableObjectManager.LoadStoredCargoData();
        KrSerializableObjectManager.LoadMissionPersistence();
    }
}
