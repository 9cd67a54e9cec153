namespace Kr.MachineSystem;

/// <summary>Engine, converter and automatic gearbox: from the pedal and the speed of the driven wheels to the torque on them.</summary>
internal sealed class KrPowerTrain(KrVehicleController vehicle)
{
    private const float RpmPerRadian = 30 / MathF.PI, Efficiency = 0.92f, LeastTimeInGear = 0.9f;

    /// <summary>Seconds without an upshift after a hill has forced the gearbox down again.</summary>
    private const float HillMemory = 8;

    private float throttle, pause, inGear = LeastTimeInGear, onHill;
    private bool lastWentUp;

    /// <summary>Gear that is in: -1 for reverse, 0 for neutral.</summary>
    public int Gear { get; private set; }

    public float Rpm { get; private set; } = vehicle.idleRpm;

    /// <summary>Torque of the engine in Nm.</summary>
    public float EngineTorque { get; private set; }

    /// <summary>Share of what the engine could give now.</summary>
    public float Load { get; private set; }

    /// <summary>kN m on all driven wheels together, positive forwards.</summary>
    public float WheelTorque { get; private set; }

    /// <summary>kN m with which the engine holds the wheels back while the pedal is released.</summary>
    public float Drag { get; private set; }

    public void Step(float pedal, float wheelSpeed, int selector)
    {
        throttle = KrMath.MoveTowards(throttle, pedal, Clock.Step * (pedal > throttle ? 2.5f : 6));
        int direction = selector == KrVehicleData.GearDrive ? 1 : selector == KrVehicleData.GearReverse ? -1 : 0;
        if (direction == 0) Idle();
        else Drive(direction, MathF.Max(0, wheelSpeed * direction));
    }

    public void Stop()
    {
        throttle = 0;
        Gear = 0;
        Rpm = vehicle.idleRpm;
        EngineTorque = Load = WheelTorque = Drag = 0;
    }

    private void Idle()
    {
        Gear = 0;
        WheelTorque = Drag = 0;
        Load = 0.1f * throttle;
        EngineTorque = Load * vehicle.peakRpmTorque;
        TurnEngine(float.Lerp(vehicle.idleRpm, vehicle.maxRpm, throttle));
    }

    private void Drive(int direction, float wheelSpeed)
    {
        ChooseGear(direction, wheelSpeed);
        pause = MathF.Max(0, pause - Clock.Step);
        float ratio = RatioOf(Gear), shaft = wheelSpeed * ratio * RpmPerRadian;
        float launch = float.Lerp(vehicle.idleRpm, vehicle.launchRpm, throttle), slip = shaft < launch ? 1 - shaft / launch : 0;
        TurnEngine(MathF.Max(shaft, launch));
        Load = pause > 0 ? 0 : throttle;
        EngineTorque = TorqueAt(Rpm) * Load;
        WheelTorque = direction * EngineTorque * (1 + slip * vehicle.converterGain) * ratio * Efficiency / 1000;
        Drag = throttle < 0.05f && slip == 0 ? vehicle.peakRpmTorque * 0.15f * (Rpm / vehicle.maxRpm) * ratio / 1000 : 0;
    }

    private void ChooseGear(int direction, float wheelSpeed)
    {
        inGear += Clock.Step;
        onHill -= Clock.Step;
        if (direction < 0)
        {
            Gear = -1;
            return;
        }
        if (Gear < 1)
        {
            Gear = 1;
            inGear = 0;
        }
        if (inGear < LeastTimeInGear) return;

        float RpmIn(int gear) => wheelSpeed * RatioOf(gear) * RpmPerRadian;
        float up = float.Lerp(vehicle.peakRpm * 1.1f, vehicle.maxRpm * 0.93f, throttle);
        float down = float.Lerp(vehicle.idleRpm * 1.4f, vehicle.peakRpm * 0.95f, throttle);
        int gear = Gear;
        if (onHill > 0) up = vehicle.maxRpm;
        while (gear < vehicle.gears && gear < Gear + 2 && RpmIn(gear) > up && RpmIn(gear + 1) > down * 1.05f) gear++;
        while (gear > 1 && gear <= Gear && RpmIn(gear) < down) gear--;
        if (gear != Gear) Shift(gear);
    }

    private void Shift(int gear)
    {
        bool goesUp = gear > Gear;
        if (!goesUp && lastWentUp && throttle > 0.8f && inGear < 6) onHill = HillMemory;
        Gear = gear;
        inGear = 0;
        lastWentUp = goesUp;
        pause = vehicle.shiftTime;
    }

    /// <summary>Engine turns for one of the wheels. The steps from gear to gear are even.</summary>
    private float RatioOf(int gear) => gear < 0 ? vehicle.reverseGear
        : vehicle.firstGear * MathF.Pow(vehicle.topGear / vehicle.firstGear, vehicle.gears > 1 ? (gear - 1f) / (vehicle.gears - 1) : 0);

    /// <summary>
    /// The most torque at a speed: it rises to the best speed, falls gently behind it, and ends where the governor takes the fuel away.
    /// </summary>
    private float TorqueAt(float rpm)
    {
        float share = rpm < vehicle.peakRpm
            ? float.Lerp(0.65f, 1, KrMath.InverseLerp(vehicle.idleRpm, vehicle.peakRpm, rpm))
            : float.Lerp(1, 0.72f, KrMath.InverseLerp(vehicle.peakRpm, vehicle.maxRpm, rpm));
        return vehicle.peakRpmTorque * share * Math.Clamp(1 - (rpm - vehicle.maxRpm) / 100, 0, 1);
    }

    /// <summary>While a gear is changed, the clutch brings the engine down to its new speed.</summary>
    private void TurnEngine(float rpm) =>
        Rpm = KrMath.MoveTowards(Rpm, rpm, Clock.Step * (pause > 0 ? 4500 : rpm > Rpm ? 2500 : 1800));
}
