namespace Kr.MachineSystem;

/// <summary>What the driver's parts ask of a vehicle. Steering, pedals and brakes reach to 10,000.</summary>
public enum KrInputChannel
{
    /// <summary>-10,000 is full left.</summary>
    Steer = 0,
    Throttle = 1,
    Brake = 2,
    Handbrake = 3,
    Clutch = 4,

    /// <summary>-1 reverse, 0 neutral, 1 first.</summary>
    ManualGear = 5,

    /// <summary>One of the gears of <see cref="KrVehicleData"/>.</summary>
    AutomaticGear = 6,
}

/// <summary>What a vehicle does. All but the gear are in thousandths.</summary>
public enum KrVehicleChannel
{
    /// <summary>Metres per second along the vehicle, negative backwards.</summary>
    Speed = 0,
    EngineRpm = 1,

    /// <summary>Not 0 while the engine runs.</summary>
    EngineWorking = 3,

    /// <summary>Share of the engine's torque in use.</summary>
    EngineLoad = 5,

    /// <summary>Nm.</summary>
    EngineTorque = 6,

    /// <summary>Negative in reverse, 0 in neutral.</summary>
    Gear = 11,

    /// <summary>What working parts add to the engine's sound; cleared after each physics step.</summary>
    AddedRpm = 20,
    AddedTorque = 21,
}

/// <summary>Whole numbers by which a vehicle and the parts around it talk to each other.</summary>
public sealed class KrVehicleData
{
    public const int GearPark = 1, GearReverse = 2, GearDrive = 4;

    private readonly int[] input = new int[7], vehicle = new int[22];

    public int this[KrInputChannel slot] { get => input[(int)slot]; set => input[(int)slot] = value; }

    public int this[KrVehicleChannel slot] { get => vehicle[(int)slot]; set => vehicle[(int)slot] = value; }

    /// <summary>Steering from -1 to 1, throttle and brake from 0 to 1; handbrake and clutch are released.</summary>
    public void SetPedals(float steer, float throttle, float brake)
    {
        this[KrInputChannel.Steer] = (int)(steer * 10000);
        this[KrInputChannel.Throttle] = (int)(throttle * 10000);
        this[KrInputChannel.Brake] = (int)(brake * 10000);
        this[KrInputChannel.Handbrake] = this[KrInputChannel.Clutch] = 0;
    }

    /// <summary>One of the gears above. False when it was in already.</summary>
    public bool SetGear(int automaticGear)
    {
        this[KrInputChannel.ManualGear] = automaticGear == GearDrive ? 1 : automaticGear == GearReverse ? -1 : 0;
        if (this[KrInputChannel.AutomaticGear] == automaticGear) return false;
        this[KrInputChannel.AutomaticGear] = automaticGear;
        return true;
    }
}
