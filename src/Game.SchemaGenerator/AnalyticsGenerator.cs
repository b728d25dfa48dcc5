using Microsoft.CodeAnalysis;

namespace Game.SchemaGenerator;

/// <summary>Turns each table named *.analytics into the names, tokens and operations of its events.</summary>
[Generator]
public sealed class AnalyticsGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context) =>
        context.ForEachTable(".analytics", static (name, lines) =>
        {
            var table = new AnalyticsTable();
            lines(table.Read);
            return ($"{name}Analytics.g.cs", table.ToSource());
        });
}
