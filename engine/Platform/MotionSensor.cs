using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Kr.Engine;

/// <summary>Feeds the accelerometer on devices that have one.</summary>
internal sealed unsafe class MotionSensor : IDisposable
{
    private const float Earth = 9.80665f;

    private readonly SDL_Sensor* sensor;

    public MotionSensor()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_SENSOR)) return;
        using SDLArray<SDL_SensorID>? ids = SDL_GetSensors();
        for (int i = 0; sensor == null && i < (ids?.Count ?? 0); i++)
            if (SDL_GetSensorTypeForID(ids![i]) == SDL_SensorType.SDL_SENSOR_ACCEL) sensor = SDL_OpenSensor(ids[i]);
    }

    /// <summary>SDL tells the push against the device, the game wants the pull on it.</summary>
    public void Read()
    {
        if (sensor == null) return;
        float* push = stackalloc float[3];
        if (SDL_GetSensorData(sensor, push, 3)) Accelerometer.Set(new Vector3(push[0], push[1], push[2]) / -Earth);
    }

    public void Dispose()
    {
        if (sensor != null) SDL_CloseSensor(sensor);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_SENSOR);
    }
}
