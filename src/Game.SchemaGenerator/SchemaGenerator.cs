using Microsoft.CodeAnalysis;

namespace Game.SchemaGenerator;

/// <summary>Turns each table named *.schema into the states, events and listeners that it describes.</summary>
[Generator]
public sealed class SchemaGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context) =>
        context.ForEachTable(".schema", static (name, lines) =>
        {
            var schema = new Schema(name);
            lines(schema.Read);
            return ($"{name}Schema.g.cs", new Source(schema).ToString());
        });
}
