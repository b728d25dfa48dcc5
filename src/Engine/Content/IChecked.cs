namespace Engine;

/// <summary>A settings asset with rules of its own.</summary>
public interface IChecked
{
    /// <summary>What is wrong with its values, each in a sentence that says where to look.</summary>
    IEnumerable<string> Faults();
}
