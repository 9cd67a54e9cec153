namespace Kr.IO;

/// <summary>Takes a text piece by piece. Numbers look the same in all languages.</summary>
public interface IWriter
{
    void Write(double value);

    void Write(string value);

    void Write(float value);

    void Write(int value);

    void Write(char value);
}
