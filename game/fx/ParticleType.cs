namespace Kr.VisualFx;

/// <summary>The effects that <see cref="KrParticlePool"/> keeps.</summary>
public enum ParticleType
{
    ExhaustSmoke = 0, WheelMud = 1,
    ShovelUnloadSoilBig = 2, ShovelUnloadSoilSmall = 3, ShovelUnloadSandBig = 4, ShovelUnloadSandSmall = 5,
    ShovelUnloadGravelBig = 6, ShovelUnloadGravelSmall = 7, UnloadAsphaltSmall = 8, ConcretePouring = 9,
    DumperUnloadSoil = 10, DumperUnloadSand = 11, DumperUnloadGravel = 12,
    AsphaltSteam = 13, CitySteam = 14, DumperUnloadAsphalt = 15, Fountain = 16, FountainCascades = 17,
    WheelDust = 18, WheelGrass = 19, WheelSmoke = 20, Poof = 21, FactorySteam = 22, UnloadAsphaltDumperSmall = 23,
    Fire = 24, Sparks = 25, EngineSteam = 26, LittleSteam = 27,
}
