using Kr.Localization;
using Kr.Persistence;

namespace Kr.MachineSystem;

public abstract partial class KrMachine
{
    /// <summary>The catalogue entry of one model, and the state of the player's own machine of that model.</summary>
    public partial class MachineData
    {
        /// <summary>Not for sale.</summary>
        public bool isHidden;
        public MachineClass machineClass;
        public MachineID machineID;
        public ManufacturerID manufacturer;
        public string modelName = "";
        public KrText machineInfo;
        public string spritePath = "";
        public int price = 100_000;
        public int maintenanceCost = 500;
        public int deliveryCost = 100;
        public KrMachineCategory mainFunction = KrMachineCategory.None;
        public List<FunctionCategory> functionCategories = [];
        public int workingHeight;

        /// <summary>Footprint in the machine's own frame.</summary>
        public Vector3 triggerCenter, triggerSize;
        public KrMachineType type;

        /// <summary>0 worn out, 1 new.</summary>
        public float machineCondition = 1;
        public KrEVOStage unlockStage = KrEVOStage.EVO1;
        public int unlockLevel = 1;

        /// <summary>Belongs to a location and is lent out only there.</summary>
        public bool locationBoundMachine;

        /// <summary>The live machine while one stands in the world.</summary>
        public KrMachine? machineInstance;
        public KrMachineExistence machineExistence;

        /// <summary>Locations on which the machine stands.</summary>
        public readonly List<string> locationUIDs = [];

        /// <summary>What the saved game knows of the machine; a new record at every save.</summary>
        public KrMachinePersistence persistenceData = new();

        /// <summary>Its locations are checked although the player does not drive it.</summary>
        public bool CheckLocation { get; set; }

        /// <summary>Seconds of the present month.</summary>
        public float EcoCycleUsedTime { get; set; }

        public float EcoCycleIdleTime { get; set; }

        public float EcoCycleRepairTime { get; set; }

        public float EcoCycleStoredTime { get; set; }

        /// <summary>Seconds since the machine was last used.</summary>
        public float IdleTime { get; set; }

        public float MachineCondition => machineCondition;

        public KrEVOStage UnlockStage => unlockStage;

        public int UnlockLevel => unlockLevel;

        public bool LocationBoundMachine => locationBoundMachine;

        public float BaseSize => MathF.Max(triggerSize.X, triggerSize.Z);

        /// <summary>The machine stands in the world.</summary>
        public bool IsInstantiated => machineExistence is not (KrMachineExistence.None or KrMachineExistence.Stored);

        public bool IsOwnedByPlayer => machineExistence is KrMachineExistence.Purchased or KrMachineExistence.Stored;

        public bool ShowInQuickSelection => throw new NotImplementedException();

        public bool ShowInMotorPool => throw new NotImplementedException();

        public bool ShowInVehicleTrader => throw new NotImplementedException();

        public bool IsUnlocked => throw new NotImplementedException();

        /// <summary>World corners of the footprint; null while the machine is not in the world.</summary>
        public Vector3[]? TwoDBounds => throw new NotImplementedException();

        public Vector3[]? TwoDBoundsLocal => throw new NotImplementedException();

        public bool IsOnLocation() => locationUIDs.Count > 0;

        public bool IsOnLocation(string locationUID) => locationUIDs.Contains(locationUID);

        public void AddToLocation(string locationUID) => locationUIDs.AddIfNotContained(locationUID);

        public void RemoveFromLocation(string locationUID) => locationUIDs.Remove(locationUID);

        public KrLocationContextMenu? OpenCurrentLocationContextMenu() => throw new NotImplementedException();

        public void ClearForStop() => throw new NotImplementedException();

        public bool BeStoredInProfile() => machineExistence != KrMachineExistence.None;

        public void OnStore() => throw new NotImplementedException();

        public void RestoreMachineCondition(float targetValue) => machineCondition = Math.Clamp(targetValue, 0, 1);

        public void AdjustMachineCondition(float value) => throw new NotImplementedException();

        public MachineData GetClone() => throw new NotImplementedException();

        public void AddMachineCategory(KrMachineCategory category, KrMachineCategoryRank rank) => throw new NotImplementedException();

        public bool HasMachineCategory(KrMachineCategory category) => throw new NotImplementedException();

        public bool HasMachineCategory(KrMachineCategory category, KrMachineCategoryRank rank) => throw new NotImplementedException();

        public bool HasMachineCategory(KrMachineCategory category, KrMachineCategoryRank rank, float workingHeight) =>
            throw new NotImplementedException();

        public bool HasFunctionCategory(FunctionCategory functionCategory) => throw new NotImplementedException();

        public KrMachineCategoryRank GetRankForCategory(KrMachineCategory category) => throw new NotImplementedException();

        public void OnEcoCycleEnd() => throw new NotImplementedException();

        public void UpdateStats(float deltaTime) => throw new NotImplementedException();

        public string GetTechnicalName() => throw new NotImplementedException();

        public string GetMissingRequirements() => throw new NotImplementedException();
    }
}
